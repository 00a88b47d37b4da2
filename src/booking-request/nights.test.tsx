import { stationMoment } from '#/bookings/booking-station';
import { dayjs } from '#/foundation/dates';
import { chooseDay, openStation, press, textOf } from '#tests/booking-flow';
import { setPhoneZone } from '#tests/phone-zone';
import { timeAt } from '../../sandbox/bookings/calendar';
import { generateAlternatives } from './alternatives/time-slots';
import { stationTimeToInstant } from './station-time';

/** Books at Central Station in Vienna, from ten in the evening to eight in the morning. */
async function bookNight(first: string, last: string) {
  const { operator } = await openStation({
    stationId: 12,
    at: `${first}T09:00:00Z`,
    times: ['22:00', '08:00'],
  });
  await press('date-time-row');
  await chooseDay(first);
  await press('confirm-button');
  await chooseDay(last);
  const offered = textOf('time-hour-wheel');
  await press('confirm-button');
  const listed = textOf('vehicle-1-card');
  await press('vehicle-1-card');
  const shown = ['start-time', 'end-time', 'total-price'].map((one) => textOf(`summary-${one}-text`));
  await press('summary-confirm-button');
  const bodies = (call: string) =>
    operator.control.received(call).map(({ body }) => body as Record<string, unknown>);
  const window = bodies('POST /bookings/available-stations').find(
    ({ dateFilterType }) => dateFilterType === 'SPECIFIC',
  );
  return { offered, listed, shown, asked: window?.timeSlots, sent: bodies('POST /bookings')[0] };
}

const PHONES = ['Europe/Vienna', 'America/New_York', 'Australia/Sydney'];
const nights = [
  // The clock skips the hour from two to three.
  ['2027-03-27', '2027-03-28', { hours: 9, start: '21:00', end: '06:00', lacks: '02' }],
  // It shows that hour twice.
  ['2027-10-30', '2027-10-31', { hours: 11, start: '20:00', end: '07:00', lacks: undefined }],
] as const;

test.each(
  nights.flatMap(([first, last, night]) => PHONES.map((phone) => ({ first, last, phone, ...night }))),
)(
  'the night after $first has $hours hours for a phone in $phone',
  async ({ first, last, phone, hours, start, end, lacks }) => {
    setPhoneZone(phone);
    const { offered, listed, shown, asked, sent } = await bookNight(first, last);
    const clock = Array.from({ length: 24 }, (_, hour) => String(hour).padStart(2, '0'));
    expect(offered).toBe(clock.filter((hour) => hour !== lacks).join(' '));
    expect(asked).toEqual([{ startTime: `${first}T22:00:00`, endTime: `${last}T08:00:00` }]);
    expect(sent).toMatchObject({ startTime: `${first}T${start}:00Z`, endTime: `${last}T${end}:00Z` });
    // A compact car costs 2.60 for each quarter of an hour.
    const price = (hours * 4 * 2.6).toFixed(2);
    expect(listed).toContain(`€${Number(price)}`);
    const day = (date: string) => dayjs(date).format('DD MMM');
    expect(shown).toEqual([`${day(first)} - 22:00`, `${day(last)} - 08:00`, `€${price}`]);
  },
);

/** The clocks in Berlin and Vienna change at 01:00 UTC. */
test.each(PHONES)('other times are right on the days of the change for a phone in %s', (phone) => {
  setPhoneZone(phone);
  const find = (now: string, ...slot: [string, string]) => {
    const [startTime, endTime] = slot;
    const wish = { startTime: new Date(startTime), endTime: new Date(+new Date(startTime) + 60_000) };
    const [found] = generateAlternatives(
      wish,
      [{ id: 1, availableTimeSlots: [{ startTime, endTime }] }],
      '',
      {
        timeZoneId: 'Europe/Vienna',
        now: new Date(now),
      },
    );
    return [found?.startTime.toISOString().slice(11, 16), found?.badges[0]];
  };
  const [spring, autumn] = ['2027-03-28', '2027-10-31'];
  expect([
    find(`${spring}T00:00:00Z`, `${spring}T12:00:00Z`, `${spring}T16:00:00Z`),
    find(`${autumn}T00:00:00Z`, `${autumn}T13:00:00Z`, `${autumn}T16:00:00Z`),
    // Ten past ten: the next quarter of an hour lies ahead.
    find(`${autumn}T09:10:00Z`, `${autumn}T08:00:00Z`, `${autumn}T16:00:00Z`),
    // Nobody can say which of the two quarters past two they mean: the next sure time is three.
    find(`${autumn}T01:05:00Z`, `${autumn}T00:00:00Z`, `${autumn}T16:00:00Z`),
    find(`${spring}T00:50:00Z`, `${spring}T00:00:00Z`, `${spring}T16:00:00Z`),
  ]).toEqual([
    ['12:00', 'DIFFERENT_TIME'],
    ['13:00', 'DIFFERENT_TIME'],
    ['09:15', 'DIFFERENT_TIME'],
    ['02:00', 'DIFFERENT_TIME'],
    ['01:00', 'DIFFERENT_TIME'],
  ]);
});

test('a phone whose own clock skips an hour shows that hour of another place', () => {
  setPhoneZone('Europe/Berlin');
  expect(stationMoment('2025-03-30T01:30:00Z', 'Europe/Lisbon').format('HH:mm')).toBe('02:30');
  expect(stationMoment('2025-03-30T02:30:00Z', 'America/New_York').format('lll')).toContain('29');
});

test.each(['2027-01-15', '2027-07-15'])(
  'asked on %s, app and operator mean the same hour of those that autumn repeats',
  (today) => {
    jest.useFakeTimers({ now: new Date(today) });
    const zone = 'Europe/Vienna';
    const first = Date.parse('2027-10-31T00:30:00Z');
    expect(+stationTimeToInstant('2027-10-31', 150, zone)).toBe(first);
    expect(timeAt({ id: 12, name: '', timeZoneId: zone }, '2027-10-31T02:30:00')).toBe(first);
  },
);
