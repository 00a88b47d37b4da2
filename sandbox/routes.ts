import { rentalAdditions } from './additions';
import { auth } from './auth';
import { availability } from './availability';
import { bookings } from './bookings';
import { branches } from './branches';
import { categories } from './categories';
import { controlApi } from './control-api';
import { controlPage } from './control-page';
import { customers } from './customers';
import { damages } from './damages';
import { directory } from './directory';
import { files } from './files';
import { groups } from './groups';
import type { Subsystem } from './http';
import { invoices } from './invoices';
import { ledger } from './ledger';
import { locks } from './locks';
import { onboarding } from './onboarding';
import { orders } from './orders';
import { products } from './packages';
import { payments } from './payments';
import { pictures } from './pictures';
import { places } from './places';
import { prices } from './prices';
import { promotions } from './promotions';
import { providerPages } from './provider-pages';
import { radars } from './radars';
import { reading } from './reading';
import { rentals } from './rentals';
import { settings } from './settings';
import { stations } from './stations';
import { subscriptions } from './subscriptions';
import { terms } from './terms';
import { texts } from './texts';
import { town } from './town';
import { tutorials } from './tutorials';
import { vehicles } from './vehicles';
import { verification } from './verification';
import { vouchers } from './vouchers';

/** Paths are tried in this order: whoever has a fixed word where another has an id stands before it. */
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
  controlApi,
  controlPage,
];
