import { useEffect, useMemo, useState } from 'react';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';
import { useActiveRental } from '#/map/sheets';
import { buildGroupRows } from './rows';
import {
  selectEndedGroupRentals,
  selectGroupRentalNumbers,
  selectLastGroupNumber,
  selectRunningGroupAction,
  selectWaitingGroupVehicles,
} from './state';

export function useGroupRows() {
  const { activeRentals } = useActiveRental();
  const ended = useAppSelector(selectEndedGroupRentals);
  const waiting = useAppSelector(selectWaitingGroupVehicles);
  const rentalNumbers = useAppSelector(selectGroupRentalNumbers);
  const lastNumber = useAppSelector(selectLastGroupNumber);
  const action = useAppSelector(selectRunningGroupAction);
  return useMemo(
    () => buildGroupRows(activeRentals, { ended, waiting, rentalNumbers, lastNumber }, action),
    [activeRentals, ended, waiting, rentalNumbers, lastNumber, action],
  );
}

export const useGroupRow = (key: string) => useGroupRows().find((row) => row.key === key);

/** The current time, as fresh as the minutes on the screen need it. */
export function useNow(interval = 15_000) {
  const [time, setTime] = useState(now);
  useEffect(() => {
    const timer = setInterval(() => setTime(now()), interval);
    return () => clearInterval(timer);
  }, [interval]);
  return time;
}
