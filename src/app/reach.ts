import type { UnknownAction } from '@reduxjs/toolkit';
import { getDockingStations$ } from '#/bookings/docking-workflows';
import { applyColors } from '#/design/theming/apply-colors';
import { connectReach } from '#/foundation/reach';
import { getActiveRental$ } from '#/rental/active-rental';
import { getBranch$, getPromotionBranch$ } from '#/rental/branches';
import { getVehiclesCategories$ } from '#/rental/categories';
import { setPosition$ } from '#/rental/position';
import { getActiveRadar$ } from '#/rental/radar';
import { getAllVehicles$ } from '#/rental/vehicles';
import { LinkingService } from './deep-links';
import { flushPendingDeepLinkEvents } from './link-events';

/** What lower rooms ask of higher ones, each by its name there. */
export const connectRooms = () =>
  connectReach({
    applyColors,
    LinkingService,
    flushPendingDeepLinkEvents,
    setPosition$,
    getBranch$,
    getAllVehicles$,
    getVehiclesCategories$,
    getActiveRadar$,
    getActiveRental$,
    getPromotionBranch$,
    getDockingStations$,

    // Nobody answers these yet. Each line makes way for the room that does.
    getAllBusinesses: () => ({ type: '[BUSINESS] get all businesses' }),
    setAsyncPaymentStatus: (payload): UnknownAction => ({
      type: '[PAYMENT] set asyn payment status',
      payload,
    }),
    isLicenseVerifiedSelector: () => true,
    isManuallyVerifiedSelector: () => true,
    isIdVerificationDue: () => false,
    isExternalVerificationDue: () => false,
  });
