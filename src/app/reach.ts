import { CancelBookingTouchable } from '#/bookings/parts/cancel-booking-touchable';
import { connectReach } from '#/foundation/workflow/reach';
import { isActiveInsurance } from '#/rental/insurance';
import { LinkingService } from './deep-links';
import { flushPendingDeepLinkEvents } from './link-events';

/** Connects what lower rooms need of higher ones, each under the name that it has there. */
export const connectRooms = () =>
  connectReach({ CancelBookingTouchable, LinkingService, flushPendingDeepLinkEvents, isActiveInsurance });
