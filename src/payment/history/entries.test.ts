import { Colors } from '#/design/theming/legacy-palette';
import { describeEntry, groupByDay } from '#/payment/history/entries';

const at = '2025-03-05T23:30:00Z';
const rental = { driveStartTime: '2025-03-05T08:05:00Z', endTime: '2025-03-05T08:25:00Z' };
const category = (type?: string) => ({ id: 1, name: 'Any', appProperties: type ? { type } : null });
const { BLUE_200, SUCCESS } = Colors.colors;

test.each([
  ['a top-up', { type: 'TOP_UP', value: 20 }, undefined, ['plus', 'Top Up', '23:30', SUCCESS]],
  [
    'a ride by car',
    { type: 'RENTAL', value: -3, rental },
    category('CAR'),
    ['car', 'Car', '08:05 - 08:25', BLUE_200],
  ],
  [
    'a ride by something without an icon',
    { type: 'RENTAL', value: -3 },
    category('HOVERCRAFT'),
    ['approach', 'Hovercraft', '23:30', BLUE_200],
  ],
  [
    'a ride by nobody knows what',
    { type: 'RENTAL', value: -3 },
    category(),
    ['approach', 'Rental', '23:30', BLUE_200],
  ],
  [
    'what the app has no words for',
    { type: 'GIFT', value: 1 },
    undefined,
    ['approach', '', '23:30', SUCCESS],
  ],
])('the balance history tells of %s', (_, entry, vehicle, expected) => {
  const { icon, title, time, color } = describeEntry({ createdAt: at, ...entry }, vehicle);
  expect([icon, title, time, color]).toEqual(expected);
});

test('an operator has colours of its own, when they can be used', () => {
  const entry = { type: 'RENTAL', value: -3 };
  expect(describeEntry(entry, undefined, { RENTAL: ' #fa0' }).color).toBe('#fa0');
  expect(describeEntry(entry, undefined, { RENTAL: 'gold' }).color).toBe(BLUE_200);
});

test('a day that begins on one page and ends on the next stays one day', () => {
  const entries = ['2025-03-05T23:30:00Z', '2025-03-05T01:00:00Z', '2025-03-04T10:00:00Z'];
  const days = groupByDay(entries.map((createdAt) => ({ value: 1, createdAt })));
  expect(days.map(({ day, data }) => [day, data.length])).toEqual([
    ['2025-03-05', 2],
    ['2025-03-04', 1],
  ]);
});
