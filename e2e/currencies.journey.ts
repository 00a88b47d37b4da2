import { expect, journey } from './journey';

const currencies = [
  {
    name: 'yen',
    currency: 'JPY',
    worthOfEuro: 160,
    pass: '¥6240',
    credit: '¥9600',
    ride: '¥1184',
    owed: '¥5184',
    form: /^¥\d+$/,
  },
  {
    name: 'Kuwaiti dinars',
    currency: 'KWD',
    worthOfEuro: 0.335,
    pass: 'KD13.065',
    credit: 'KD20.100',
    ride: 'KD2.479',
    owed: 'KD10.854',
    form: /^KD\d+(\.\d{3})?$/,
  },
];

for (const { name, pass, credit, ride, owed, form, ...money } of currencies) {
  journey(
    `A rider pays for an invoice and a pass in ${name}, and reads the same amounts everywhere`,
    async (rider) => {
      const { page, operator, signIn, open, picture } = rider;
      Object.assign(operator.control.tenant(), money);
      /** The screen tells this amount, and all others in the same form. */
      const reads = async (...amounts: string[]) => {
        for (const amount of amounts) await page.getByText(amount).filter({ visible: true }).last().waitFor();
        const all = (await page.locator('body').innerText()).match(/(¥|KD|€)\s?[\d.,]*\d/g) ?? [];
        expect(all.filter((one) => !form.test(one))).toEqual([]);
        await picture(`${amounts[0] ?? 'the wallet'} in ${name}`);
      };
      await signIn('owing');
      await open('/wallet');
      await page.getByTestId('wallet-unpaid-invoices-row').waitFor();
      await reads();
      await page.getByTestId('wallet-unpaid-invoices-row').tap();
      const invoices = page.getByTestId('invoices-screen');
      await reads(ride, owed);
      await invoices.getByRole('button', { name: 'Pay' }).tap();
      await page.getByRole('alertdialog').getByRole('button', { name: 'Pay' }).tap();
      await page.getByText('Thank you for paying your invoices.').waitFor();
      await page.getByRole('button', { name: 'Done' }).tap();

      await open('/buyRidePass');
      const month = page.getByTestId('ride-passes-pass-row').filter({ hasText: 'Month pass' });
      await month.getByText(pass).waitFor();
      await reads(pass);
      await month.tap();
      await page.getByTestId('ride-passes-plan-buy-button').tap();
      await page.getByRole('button', { name: 'Confirm' }).waitFor();
      await reads(pass);
      await page.getByRole('button', { name: 'Confirm' }).tap();
      await page.getByText('We wish you safe journeys').waitFor();
      await page.getByRole('button', { name: 'OK', exact: true }).tap();

      await open('/packages');
      await page.getByTestId('packages-screen').getByRole('radio').first().waitFor();
      await reads(`Add ${credit}`);
    },
  );
}
