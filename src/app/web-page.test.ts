/*
 * These tests run saveAndShare against a fake fetch and check what leaves the app and what reaches
 * the share sheet. The fake notes the address and headers of each request and answers with the
 * current status, while shared files are read from a global list. Both records and the status are
 * reset before each test.
 */
import { forgetAlerts, openAlert } from '#/platform/alert';
import { extensionOf, saveAndShare } from './web-page';

const page = { url: 'https://operator.example/account', headers: { jwt: 'rider' } };

let sent: [url: string, headers: unknown][] = [];
let status = 200;
/**
 * Returns the global list itself, so setting its length to 0 empties the record in place.
 */
const shared = () => globalThis.riderApp?.shared ?? [];

beforeEach(() => {
  sent = [];
  status = 200;
  shared().length = 0;
  forgetAlerts();
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    sent.push([String(url), options?.headers]);
    return { status, blob: async () => new Blob(['%PDF']) } as Response;
  });
  URL.createObjectURL = () => 'blob:file';
  URL.revokeObjectURL = () => {};
});

test('a file of the page comes with the rider’s data and goes to the share sheet', async () => {
  await saveAndShare('https://operator.example/invoice.pdf', page);
  expect(sent).toEqual([['https://operator.example/invoice.pdf', page.headers]]);
  expect(shared()).toEqual([{ url: 'blob:file' }]);
});

test('other hosts learn nothing of the rider', async () => {
  // The first host merely begins with the page's host, and the second address differs only in its
  // scheme.
  await saveAndShare('https://operator.example.evil.example/invoice.pdf', page);
  await saveAndShare('http://operator.example/invoice.pdf', page);
  expect(sent.map(([, headers]) => headers)).toEqual([undefined, undefined]);
});

test('a page that says "not found" is no file', async () => {
  status = 404;
  await saveAndShare('https://operator.example/invoice.pdf', page);
  expect(shared()).toEqual([]);
  expect(openAlert()?.title).toBe('Error');
});

test.each([
  ['https://a.example/report.PDF?x=1.2', 'PDF'],
  ['https://a.example/report', 'pdf'],
  ['https://a.example/report.', 'pdf'],
  ['https://a.example/v1.2/table.csv', 'csv'],
])('%s is saved as .%s', (url, extension) => expect(extensionOf(url)).toBe(extension));
