/*
 * Turns the active rentals and the group's stored state into one list of rows, and derives the
 * times, subtitles and icons that go with them. buildGroupRows merges running rides, ended rides
 * and waiting vehicles; the row helpers then work on its result. The state field tells the kinds
 * apart, and the type guards narrow by it before a rental or a vehicle is read. Nothing here
 * writes to the store.
 */
import type { IconName } from '#/design';
import { type Time, toEpochMs } from '#/foundation/dates/time-spans';
import type { Rental } from '#/foundation/records';
import { phaseOf } from '#/rental/ride-records';
import {
  type EndedGroupRental,
  endedNotRunning,
  type GroupAction,
  type GroupRideState,
  type WaitingGroupVehicle,
} from './state';

interface RowBase {
  /** A key that the vehicle keeps when its place in the list changes. */
  key: string;
  number: number;
  /** The app is at work on this vehicle. */
  isBusy: boolean;
}
export interface RunningRow extends RowBase {
  state: 'riding' | 'parked';
  rental: Rental;
}
export interface EndedRow extends RowBase {
  state: 'ended';
  rental: Rental;
  ended: Omit<EndedGroupRental, 'rental'>;
}
export interface WaitingRow extends RowBase {
  state: 'waiting';
  vehicle: WaitingGroupVehicle;
}
/** One vehicle of the group. */
export type GroupRow = RunningRow | EndedRow | WaitingRow;

export const isRunningRow = (row: GroupRow): row is RunningRow =>
  row.state === 'riding' || row.state === 'parked';
export const isWaitingRow = (row: GroupRow): row is WaitingRow => row.state === 'waiting';
export const isRentalRow = (row: GroupRow): row is RunningRow | EndedRow => !isWaitingRow(row);
export const groupRowCode = (row: GroupRow) =>
  (isWaitingRow(row) ? row.vehicle.code : row.rental.vehicle?.code) ?? '';

/**
 * The start of driving goes before the start of the rental. With neither known, the result is
 * undefined.
 */
const startOf = ({ driveStartTime, startTime }: Rental) => toEpochMs(driveStartTime) ?? toEpochMs(startTime);

/** Sorts rides by their start. Those without a known start come last. */
export function byStartThenId(a: Rental, b: Rental) {
  // Unknown starts become infinity. The equality test below catches two of them before the
  // subtraction, where infinity minus infinity would be NaN and spoil the sort.
  const [one, other] = [a, b].map((rental) => startOf(rental) ?? Number.POSITIVE_INFINITY) as [
    number,
    number,
  ];
  return one === other ? a.id - b.id : one - other;
}

type Group = Pick<GroupRideState, 'ended' | 'waiting' | 'rentalNumbers' | 'lastNumber'>;

/** The rows of the group, in the order of the vehicles' numbers. */
export function buildGroupRows(
  activeRentals: Rental[],
  { ended, waiting, rentalNumbers, lastNumber }: Group,
  action: Pick<GroupAction, 'rentalId' | 'waitingNumber'> | null,
): GroupRow[] {
  // Counts on from the last stored number, for this call only: with lastNumber 5, two rides
  // without a number get 6 and 7. So place has to be called once for each ride, in sorted order.
  let provisional = lastNumber;
  const place = ({ id }: Rental) => {
    // A ride that has just begun gets its lasting number with the next list.
    const number = rentalNumbers[id] ?? ++provisional;
    return { key: `rental-${id}`, number };
  };
  // Keyed by rental id for the lookup below. If an id came twice, its last entry would win.
  const endedOf = new Map(endedNotRunning(ended, activeRentals).map((one) => [one.rental.id, one]));
  // Sorts a new array, since sort works in place and activeRentals belongs to the caller.
  const rentals = [...activeRentals, ...[...endedOf.values()].map(({ rental }) => rental)].sort(
    byStartThenId,
  );
  const rentalRows = rentals.map((rental): GroupRow => {
    const end = endedOf.get(rental.id);
    if (end) {
      const { rental: _, ...how } = end;
      return { ...place(rental), state: 'ended', rental, ended: how, isBusy: false };
    }
    // A phase other than DRIVING counts as parked.
    const state = phaseOf(rental) === 'DRIVING' ? 'riding' : 'parked';
    return { ...place(rental), state, rental, isBusy: action?.rentalId === rental.id };
  });
  // A waiting vehicle whose ride is already among the rentals would show twice, so it is left out.
  // If its ride isn't listed yet, it stays as a busy row.
  const waitingRows = waiting
    .filter(({ rentalId }) => !rentalId || !rentals.some(({ id }) => id === rentalId))
    .map((vehicle): GroupRow => {
      const { number, rentalId } = vehicle;
      const isBusy = Boolean(rentalId) || action?.waitingNumber === number;
      return { key: `waiting-${number}`, number, state: 'waiting', vehicle, isBusy };
    });
  // Until here the rides stand by their start, which can differ from the order of numbers they
  // already had.
  return [...rentalRows, ...waitingRows].sort((a, b) => a.number - b.number);
}

export function elapsedMinutes(time: Time, now: number) {
  const start = toEpochMs(time);
  // Whole minutes, rounded down: 119 seconds make 1. A clock that is behind the start gives 0, not
  // a negative time.
  return start === undefined ? undefined : Math.max(0, Math.floor((now - start) / 60_000));
}
export const rowElapsedMinutes = ({ rental }: RunningRow | EndedRow, now: number) =>
  elapsedMinutes(rental.driveStartTime ?? rental.startTime, now);

export type RowSubtitle =
  | { kind: 'none' }
  | { kind: 'minutes'; minutes: number }
  | { kind: 'minutesAtDock'; minutes: number; dock: string }
  | { kind: 'dock'; dock: string };

export function groupRowSubtitle(row: GroupRow, now: number): RowSubtitle {
  if (isWaitingRow(row)) return { kind: 'none' };
  // The default lets dock be read from both branches, as the one for a running ride has no such
  // field.
  const { minutes, dock = undefined } =
    row.state === 'ended' ? row.ended : { minutes: rowElapsedMinutes(row, now) };
  // Compares with undefined, so that a ride of 0 minutes still shows its time.
  if (minutes === undefined) return dock ? { kind: 'dock', dock } : { kind: 'none' };
  return dock ? { kind: 'minutesAtDock', minutes, dock } : { kind: 'minutes', minutes };
}

/**
 * Types are matched exactly, in capitals. A missing or unlisted type gets the Bike icon.
 */
const icons: Record<string, IconName> = {
  BIKE: 'Bike',
  BICYCLE: 'Bike',
  KICKSCOOTER: 'Kickscooter',
  SCOOTER: 'Scooter',
  CAR: 'Car',
};
/** The icon for a vehicle whose category has no picture that can be shown. */
export const groupVehicleIcon = (type?: string | null): IconName => icons[type ?? ''] ?? 'Bike';
