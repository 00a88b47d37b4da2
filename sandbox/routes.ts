import { rentalAdditions } from './bookings/additions';
import { availability } from './bookings/availability';
import { bookings } from './bookings/bookings';
import { files } from './engine/files';
import type { Subsystem } from './engine/http';
import { pictures } from './engine/pictures';
import { categories } from './fleet/categories';
import { damages } from './fleet/damages';
import { locks } from './fleet/locks';
import { vehicles } from './fleet/vehicles';
import { invoices } from './money/invoices';
import { ledger } from './money/ledger';
import { orders } from './money/orders';
import { products } from './money/packages';
import { payments } from './money/payments';
import { prices } from './money/prices';
import { subscriptions } from './money/subscriptions';
import { vouchers } from './money/vouchers';
import { auth } from './riders/auth';
import { customers } from './riders/customers';
import { groups } from './riders/groups';
import { onboarding } from './riders/onboarding';
import { providerPages } from './riders/provider-pages';
import { reading } from './riders/reading';
import { terms } from './riders/terms';
import { tutorials } from './riders/tutorials';
import { verification } from './riders/verification';
import { rentals } from './rides/rentals';
import { directory } from './tenants/directory';
import { settings } from './tenants/settings';
import { texts } from './tenants/texts';
import { branches } from './town/branches';
import { chargers } from './town/chargers';
import { places } from './town/places';
import { promotions } from './town/promotions';
import { radars } from './town/radars';
import { stations } from './town/stations';
import { town } from './town/town';

/**
 * Everything that the operator does. What time has changed is settled in this order: rides before their
 * bookings.
 */
export const subsystems: Subsystem[] = [
  directory,
  auth,
  customers,
  onboarding,
  terms,
  settings,
  texts,
  tutorials,
  branches,
  categories,
  vehicles,
  prices,
  rentalAdditions,
  rentals,
  availability,
  bookings,
  locks,
  damages,
  radars,
  promotions,
  stations,
  places,
  chargers,
  ledger,
  vouchers,
  products,
  subscriptions,
  invoices,
  verification,
  files,
  payments,
  orders,
  groups,
  reading,
  providerPages,
  town,
  pictures,
];
