import { signedIn } from '../trial';

test('an operator with another currency says all prices in it, and counts minutes as before', async () => {
  const { ask, control } = await signedIn();
  const look = async () => ({
    packages: await ask('GET', '/packages'),
    options: await ask('GET', '/on-demand-pricing-options?vehicleId=10001'),
    balance: (await ask('GET', '/balances'))[0],
  });
  const euros = await look();
  Object.assign(control.tenant(), { currency: 'JPY', worthOfEuro: 160 });
  const yen = await look();
  expect(yen.balance).toMatchObject({ value: euros.balance.value * 160, remainingMinutesValue: 45 });
  const minutes = yen.packages.find(({ code }: { code: string }) => code === 'MINUTES100');
  expect(minutes).toMatchObject({ price: 19 * 160, value: 100 });
  const amounts = JSON.stringify(yen.options).match(/(gross|priceGross|pricePerUnitDriving)":[\d.]+/g);
  expect(amounts?.length).toBeGreaterThan(2);
  expect(amounts?.filter((one) => one.includes('.'))).toEqual([]);
});

test.each(['fr-FR', 'ja_JP', 'de-AT', 'en-GB'])(
  'a phone in %s gets words for all that only the operator names',
  async (locale) => {
    const { ask, control } = await signedIn();
    control.tenant().texts = { ja: { 'Poi.cafe.name': 'カフェ' } };
    const told = await ask('GET', `/resources/messages?locale=${locale}`);
    expect(told['RidePasses.benefits.unlocks'].value).toMatch(/\w+ \w+/);
    if (locale.startsWith('ja')) {
      expect(told['Poi.cafe.name'].value).toBe('カフェ');
      expect(told['Poi.repair.name'].value).toBe('Repair');
    }
  },
);
