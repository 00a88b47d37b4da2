import { getDockingStations$ } from '#/bookings/docking-workflows';
import { applyColors } from '#/design/theming/apply-colors';
import { connectReach } from '#/foundation/reach';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import { isLicenseVerifiedSelector, isManuallyVerifiedSelector } from '#/onboarding/verification/licence';
import { setAsyncPaymentStatus } from '#/payment/actions';
import { getAllBusinesses } from '#/profile/business/state';
import { isActiveInsurance } from '#/rental/account-selectors';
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
    isActiveInsurance,
    getAllBusinesses,
    setAsyncPaymentStatus,
    isLicenseVerifiedSelector,
    isManuallyVerifiedSelector,
    isIdVerificationDue: (state) =>
      Boolean(identity.selectIsProfileCompletionStep(state)) && identity.selectIsVerificationRequired(state),
    isExternalVerificationDue: external.selectIsVerificationRequired,
  });
