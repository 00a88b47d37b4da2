import { CancelBookingTouchable } from '#/bookings/parts/cancel-booking-touchable';
import { connectReach } from '#/foundation/workflow/reach';
import { isActiveInsurance } from '#/rental/insurance';
import { LinkingService } from './deep-links';
import { flushPendingDeepLinkEvents } from './link-events';

/** What lower rooms ask of higher ones, each by its name there. */
export const connectRooms = () =>
  connectReach({ CancelBookingTouchable, LinkingService, flushPendingDeepLinkEvents, isActiveInsurance });
