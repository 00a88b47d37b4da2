import { rentalAdditions } from './additions';
import { auth } from './auth';
import { balances } from './balances';
import { branches } from './branches';
import { categories } from './categories';
import { controlApi } from './control-api';
import { controlPage } from './control-page';
import { customers } from './customers';
import { directory } from './directory';
import type { Subsystem } from './http';
import { onboarding } from './onboarding';
import { places } from './places';
import { prices } from './prices';
import { promotions } from './promotions';
import { radars } from './radars';
import { reading } from './reading';
import { rentals } from './rentals';
import { settings } from './settings';
import { stations } from './stations';
import { terms } from './terms';
import { texts } from './texts';
import { tutorials } from './tutorials';
import { vehicles } from './vehicles';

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
  radars,
  promotions,
  stations,
  places,
  balances,
  reading,
  controlApi,
  controlPage,
];
