import { useEffect, useState } from 'react';
import { formatDuration, secondsRemaining, type Time, toEpochMs } from '#/foundation/dates/time-spans';

interface Reservation {
  endTime?: Time;
  startTime?: Time;
}

/**
 * The time that is left of a hold, "14:59", anew each second. It stays at "00:00"; whoever holds the reservation
 * ends it.
 */
export function useReservationCountdown({ endTime, startTime }: Reservation) {
  const start = toEpochMs(startTime);
  const [seconds, setSeconds] = useState<number>();

  useEffect(() => {
    if (endTime == null) return;
    const tick = () => setSeconds(secondsRemaining({ endTime, startTime: start }));
    tick();
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [endTime, start]);

  if (endTime == null) return;
  // The time is there before the first tick as well: a countdown that appears late makes its sheet jump.
  return formatDuration(seconds ?? secondsRemaining({ endTime, startTime: start }));
}
