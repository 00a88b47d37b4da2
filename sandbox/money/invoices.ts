import { DAY, iso, SECOND } from '../engine/clock';
import { done, notFound, originOf, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Rider } from '../riders/riders';
import { findRide, tell } from '../rides/rides';
import { worthIn } from '../tenants/money';
import { book, checkCharge } from './charges';

interface Invoice {
  invoiceId: number;
  title: string;
  createdAt: string;
  price: { grossPrice: number; currency: string };
  /** Whether the rider can have the invoice charged again in the app; others need a call. */
  retryable: boolean;
}

const unpaidBy = kept((_rider: Rider): Invoice[] => []);
export const hasUnpaidInvoices = (rider: Rider) => unpaidBy(rider).length > 0;

export function owe(rider: Rider, title: string, grossPrice: number, retryable = true) {
  const { clock, currency } = rider.tenant;
  const invoiceId = 7001 + unpaidBy(rider).length;
  const price = { grossPrice, currency };
  unpaidBy(rider).push({ invoiceId, title, createdAt: iso(clock.now() - 2 * DAY), price, retryable });
}

/** Makes the smallest file that a PDF reader opens: one line of text on one page. */
function pdf(line: string): string {
  const text = `BT /F1 16 Tf 60 760 Td (${line.replace(/[()\\]/g, '')}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const start = file.length;
  const count = objects.length + 1;
  const table = `xref\n0 ${count}\n0000000000 65535 f \n${offsets.join('')}`;
  return `${file}${table}trailer\n<< /Size ${count} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF`;
}

export const invoices: Subsystem = {
  front(routes) {
    routes.get('/invoices', (c) => reply(c, unpaidBy(riderOf(c))));

    // One is charged after the other, and leaves the list then. A second call meanwhile charges what is left, too.
    routes.post('/invoices/retry', async (c) => {
      const rider = riderOf(c);
      const unpaid = unpaidBy(rider);
      const { invoiceSeconds } = rider.tenant.rules;
      checkCharge(rider);
      for (const invoice of unpaid.filter(({ retryable }) => retryable)) {
        if (invoiceSeconds) await new Promise((resolve) => setTimeout(resolve, invoiceSeconds * SECOND));
        book(rider, invoice.title, invoice.price.grossPrice);
        if (unpaid.includes(invoice)) unpaid.splice(unpaid.indexOf(invoice), 1);
      }
      return done(c);
    });

    // The answer is the bare address, not JSON.
    routes.get('/invoices/:id/download', (c) => {
      const { id, price, currency } = tell(findRide(riderOf(c), c.req.param('id')));
      const total = worthIn(c.var.tenant)((price as { priceGross: number }).priceGross);
      const line = encodeURIComponent(`${c.var.tenant.name} - ride ${id} - ${total} ${currency}`);
      return c.text(`${originOf(c)}/pages/invoice.pdf?line=${line}`);
    });
  },
  outside(routes) {
    routes.get('/pages/invoice.pdf', (c) => {
      const line = c.req.query('line') ?? notFound('This invoice');
      return c.body(pdf(line), 200, { 'content-type': 'application/pdf' });
    });
  },
};
