import { resetClock, setClock } from './clock';
import { formatDuration, hasTimePassed, secondsElapsed, secondsRemaining } from './time-spans';

const noon = Date.parse('2026-03-05T12:00:00Z');
beforeEach(() => setClock(() => noon));
afterEach(resetClock);

describe('time that is left', () => {
  test.each([
    ['a hold under way', '2026-03-05T12:14:59.900Z', '2026-03-05T11:59:00Z', 899],
    ['a phone whose clock is behind', '2026-03-05T12:30:00Z', '2026-03-05T12:15:00+00:00', 900],
    ['an end that has passed', '2026-03-05T11:00:00Z', undefined, 0],
    ['a start after the end', '2026-03-05T12:10:00Z', '2026-03-05T12:20:00Z', 0],
    ['no readable end', 'soon', undefined, 0],
    ['milliseconds', noon + 5_999, undefined, 5],
  ])('%s', (_, endTime, startTime, expected) => {
    expect(secondsRemaining({ endTime, startTime })).toBe(expected);
  });

  test('that has passed or can be read by nobody is over', () => {
    expect(hasTimePassed('2026-03-05T13:00:00+01:00')).toBe(true);
    expect(hasTimePassed('2026-03-05T12:00:01Z')).toBe(false);
    expect(hasTimePassed('soon')).toBe(true);
    expect(secondsElapsed('soon')).toBe(0);
    expect(secondsElapsed('2026-03-05T11:59:00.500Z')).toBe(59);
  });
});

test.each([
  [59, '00:59'],
  [3600, '01:00:00'],
  [360_000, '100:00:00'],
  [-5, '00:00'],
  [Number.NaN, '00:00'],
])('%s seconds read %s', (seconds, text) => expect(formatDuration(seconds)).toBe(text));
