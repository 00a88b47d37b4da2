/*
 * Checks the operator's texts in two ways. The first test opens the app four times over one stored
 * copy, moves the clock between the starts, and counts requests to see whether the copy was used.
 * The second gives `nest` a hand-made answer with odd entries.
 */
import { getLocalisation } from '#/foundation/actions/auth';
import { strings } from '#/foundation/texts/translations';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';
import { nest } from './texts';

jest.useFakeTimers({ doNotFake: ['setImmediate', 'performance'] });

test('the texts of the operator stay for an hour, then new ones come; without an answer the old ones stay', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await uninstallApp();
  const operator = createOperator({ vehicles: 20 });
  const path = '/resources/messages';
  // `fail` also sets a successful answer here: a body without an error.
  const answer = (value: string) => operator.control.fail({ path, body: { 'Map.error': { value } } });
  const ask = async () => {
    const app = await openApp(operator);
    app.dispatch(getLocalisation());
    await pass();
    expect(app.state().auth.getLocalisation.inProgress).toBe(false);
    return [strings('Map.error'), app.sent().filter((call) => call === `GET ${path}`).length];
  };

  answer('Oh dear');
  expect(await ask()).toEqual(['Oh dear', 1]);
  answer('Oh no');
  jest.setSystemTime(Date.now() + 59 * 60_000);
  expect(await ask()).toEqual(['Oh dear', 0]);
  // 59 + 2 minutes make 61, so the stored time has passed.
  jest.setSystemTime(Date.now() + 2 * 60_000);
  expect(await ask()).toEqual(['Oh no', 1]);
  jest.setSystemTime(Date.now() + 61 * 60_000);
  // The fetch fails, yet the kept copy is shown.
  operator.control.fail({ path, lost: 'before' });
  expect(await ask()).toEqual(['Oh no', 1]);
});

test('dotted names become groups of texts', () => {
  // `Both` arrives as a text first and is then replaced by its group; the null entry is skipped.
  const answer = {
    'Map.error': { value: 'Error' },
    'List.0': { value: 'first' },
    'Map.empty': { value: '' },
    Odd: null,
    Both: { value: 'text' },
    'Both.group': { value: 'in the group' },
  };
  expect(JSON.parse(JSON.stringify(nest(answer)))).toEqual({
    Map: { error: 'Error', empty: '' },
    List: { 0: 'first' },
    Both: { group: 'in the group' },
  });
});
