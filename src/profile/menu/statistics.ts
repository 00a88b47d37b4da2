/*
 * Turns the rider's totals into three figures with title, icon and text. The operator's wishes are
 * then applied by `arrange`, and `inOrder` puts the result in its final order.
 */
import type { MenuElement } from '#/backend/settings/tenant-settings';
import type { Customer } from '#/foundation/records';
import type { TextKey } from '#/foundation/texts/translations';
import { type Arrangeable, arrange, inOrder } from './elements';

export interface Statistic extends Arrangeable {
  titleKey: TextKey;
  value: string | number;
}

/**
 * Rounds up in both units and switches above 1000, not at it: 1000 g reads "1000g", 1001 g reads
 * "2kg".
 */
const inThousands = (amount: number, unit: string, largeUnit: string) =>
  amount > 1000 ? `${Math.ceil(amount / 1000)}${largeUnit}` : `${Math.ceil(amount)}${unit}`;

/** The figures for what the rider has done so far, in the operator's order. */
export function riderStatistics(
  { ridesKilometers = 0, rides = 0, co2SavedInG = 0 }: Partial<Customer>,
  vehicleIcon: string,
  wishes?: MenuElement[],
): Statistic[] {
  // These indexes are the default places. A wish with the index -1 thus lands before the
  // kilometres.
  const statistics: Statistic[] = [
    {
      element: 'kilometers',
      index: 0,
      titleKey: 'Profile.kilometers',
      iconName: 'route',
      value: inThousands(ridesKilometers, '', 'k'),
    },
    { element: 'rides', index: 1, titleKey: 'Profile.rides', iconName: vehicleIcon, value: rides },
    {
      element: 'saved',
      index: 2,
      titleKey: 'Profile.saved',
      iconName: 'co2',
      value: inThousands(co2SavedInG, 'g', 'kg'),
    },
  ];
  return inOrder(arrange(statistics, wishes));
}
