/*
 * Guards the English texts that operators translate against edits that would break screens or
 * translations. The nested texts are flattened once to pairs of dotted key and text, narrowed to
 * the operators' keys, and the tests read that list. Several expectations are exact counts, so a
 * deliberate change to a text may have to change them too.
 */
import english from '#assets/texts/en.json';
import operatorsKeys from '#assets/texts/operators-keys.json';
import type { Texts } from './translations';

/**
 * `path` carries its closing dot, so { Map: { unlockPrice: 'x' } } gives [['Map.unlockPrice',
 * 'x']].
 */
const flatten = (texts: Texts, path = ''): [string, string][] =>
  Object.entries(texts).flatMap(([name, text]) =>
    typeof text === 'string' ? [[path + name, text]] : flatten(text, `${path}${name}.`),
  );
/** Operators have translations of these. A text that came later may say whatever it likes. */
const texts = flatten(english).filter(([key]) => operatorsKeys.includes(key));
const keysWhere = (test: (text: string, key: string) => boolean) =>
  texts.filter(([key, text]) => test(text, key)).map(([key]) => key);

// A key also counts as missing when it leads to a group of texts, since `flatten` yields only the
// texts inside.
test('no text is missing that operators translate', () => {
  const keys = texts.map(([key]) => key);
  expect(operatorsKeys.filter((key) => !keys.includes(key))).toEqual([]);
});

test('every value that a screen gives has its place', () => {
  const inTexts = new Map<string, number>();
  for (const [, text] of texts) {
    const names = [...text.matchAll(/{{\s*-?\s*(\w+)\s*}}/g)].map(([, name = '']) => name);
    // The set counts a name once per text, so a text that has {{price}} twice still adds 1.
    for (const name of new Set(names)) inTexts.set(name, (inTexts.get(name) ?? 0) + 1);
  }
  const namesByCount: Record<number, string> = {};
  // Sorting by name keeps the joined names independent of the order of texts in the JSON.
  for (const [name, count] of [...inTexts].sort()) {
    namesByCount[count] = `${namesByCount[count] ?? ''} ${name}`.trim();
  }
  expect(namesByCount).toEqual({
    27: 'currency',
    17: 'time',
    14: 'price',
    12: 'code',
    11: 'count',
    9: 'value',
    8: 'unit',
    7: 'distance number timeUnit',
    6: 'minutes total',
    5: 'duration included unlock',
    4: 'amount hours numberOfRentals',
    3: 'current discount',
    2: 'date day kmPrice last4 limit name paymentType remainingNumberOfRentals',
    1:
      'branch businessAccount credit dateTime days description distancePrice distanceUnit dock email ' +
      'endDate fee first index km last4digits max method min minCharacters minYears minutesToProcess phase ' +
      'plan provider range rate redeemLimitByUser rentalRebate resendAttempts second seconds shown sign ' +
      'station timePrice title type unlockPrice user validityPeriod validityTimeUnit vehicleName',
  });
});

test('tags stand where screens put a view or small print', () => {
  // Only the tags are joined, not the words between them. A text without tags gives undefined here
  // and is filtered out below.
  const tagged = texts.map(([key, text]) => [key, text.match(/<[^>]*>/g)?.join('')]);
  expect(Object.fromEntries(tagged.filter(([, tags]) => tags))).toEqual({
    'Map.unlockPrice': '<price/>',
    'RidePasses.ridePassPlan.purchaseInfo': '<membershipPrice/>',
    'OnDemandPricing.components.unlockPrice': '<small></small>',
    'OnDemandPricing.components.timePrice': '<small></small>',
    'OnDemandPricing.components.distancePrice': '<small></small>',
  });
});

test('pieces of sentences keep the blanks that join them', () => {
  expect(keysWhere((text) => text !== text.trim())).toHaveLength(21);
});

test('only texts that operators may add are empty', () => {
  const empty = keysWhere((text) => text === '');
  // Two of these are named below, so the other ten lie under 'VehicleSheets.price.'.
  expect(empty).toHaveLength(12);
  expect(empty.filter((key) => !key.startsWith('VehicleSheets.price.'))).toEqual([
    'account.disclaimer.text',
    'Login.slogan',
  ]);
});

test('no text is merely the name of its key', () => {
  const words =
    'min km address email remaining discount trips Apply Bicycle Car Bike and credit credits minutes ' +
    'ACTIVE EXPIRED CANCELED PENDING driving parking unlock';
  // For a key 'a.b.min' both 'a.b.min' and 'min' are caught; the second then passes, because 'min'
  // is among the words that are real texts.
  const named = keysWhere((text, key) => text === key || text === key.split('.').at(-1));
  expect(named.filter((key) => !words.split(' ').includes(key.split('.').at(-1) ?? ''))).toEqual([]);
});
