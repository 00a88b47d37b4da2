import { Icon } from '#/components/icon-font';
import { Colors } from '#/design/theming/legacy-palette';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { getFormattedDate, timeText } from '#/foundation/dates';
import type { BalanceHistoryEntry, VehicleCategory } from '#/foundation/records';
import { textOr } from '#/foundation/texts/text';
import { strings, type TextKey } from '#/foundation/texts/translations';

const kinds: Record<string, [icon: string, title: TextKey]> = {
  SIGNUP: ['plus', 'BalanceHistory.types.signUp'],
  PACKAGE: ['package', 'BalanceHistory.types.package'],
  REFERRAL: ['plus', 'BalanceHistory.types.referral'],
  PROMOTION: ['promotion', 'BalanceHistory.types.promotion'],
  CREDIT: ['plus', 'BalanceHistory.types.credit'],
  RENTAL: ['approach', 'BalanceHistory.types.rental'],
  TOP_UP: ['plus', 'BalanceHistory.types.topUp'],
  CORRECTION: ['line', 'BalanceHistory.types.correction'],
  BOOKING_CANCELLATION: ['calendar', 'BalanceHistory.types.bookingCancellation'],
  BOOKING_EXPIRED: ['calendar', 'BalanceHistory.types.bookingExpired'],
  INVALID: ['x', 'BalanceHistory.types.invalid'],
};

/** The name of a type of vehicle: "Car" for "CAR", unless the texts have a word of their own. */
const nameOf = (vehicleType: string) =>
  textOr(
    `BalanceHistory.types.${vehicleType}`,
    vehicleType.charAt(0).toUpperCase() + vehicleType.slice(1).toLowerCase(),
  );

const timeOf = (date?: string | null) => (date ? getFormattedDate(date, 'HH:mm') : '');

/** What moved the balance, in words. Rides show with what the rider drove. */
export function describeEntry(
  entry: BalanceHistoryEntry,
  category?: VehicleCategory,
  ownColors: Record<string, string | undefined> = {},
) {
  const { type = '', value, createdAt } = entry;
  const [icon, title] = kinds[type] ?? ['', undefined];
  const vehicleType = category?.appProperties?.type;
  const wish = typeof vehicleType === 'string' && vehicleType ? vehicleType.toLowerCase() : icon;
  const { driveStartTime, endTime } = entry.rental ?? {};
  const { BLUE_200, SUCCESS } = Colors.colors;
  return {
    icon: Icon.hasIcon(wish) ? wish : 'approach',
    color: checkIfValueIsHexColor(ownColors[type]) || (value > 0 ? SUCCESS : BLUE_200),
    title: typeof vehicleType === 'string' && vehicleType ? nameOf(vehicleType) : title ? strings(title) : '',
    time: driveStartTime && endTime ? `${timeOf(driveStartTime)} - ${timeOf(endTime)}` : timeOf(createdAt),
  };
}

/** The entries by the day on which the operator has booked them, in the order of the list. */
export function groupByDay(entries: BalanceHistoryEntry[]) {
  const days = new Map<string, BalanceHistoryEntry[]>();
  for (const entry of entries) {
    const day = timeText(entry.createdAt ?? '').split('T')[0] ?? '';
    days.set(day, [...(days.get(day) ?? []), entry]);
  }
  return [...days].map(([day, data]) => ({ day, data }));
}
