/*
 * Decides which destinations receive an event, by looking its name up in fixed lists. The
 * analytics service asks `isRoutedTo` during `track`, once for each provider that has already
 * passed its gate, the consent check and its own enabled check; starting, identifying and
 * resetting don't pass through here. The sets are built once when the module loads and are only
 * read afterwards. An event in neither set goes to 'amplitude' alone.
 */
import type { Destination } from './consent';
import type { EventName } from './events';

/** Events on which operators build their messages to riders. */
const forMessaging = new Set<EventName>([
  'app_opened',
  'booking_interface_opened',
  'booking_step_viewed',
  'booking_confirmed',
  'booking_confirm_failed',
  'booking_cancelled',
  'booking_flow_abandoned',
  'vehicle_hold_requested',
  'vehicle_hold_started',
  'vehicle_hold_rejected',
  'vehicle_hold_expired',
  'rental_blocker_viewed',
  'trip_start_requested',
  'trip_start_failed',
  'trip_started',
  'trip_end_requested',
  'trip_end_blocked',
  'trip_completed',
  'trip_summary_viewed',
  'insurance_prompt_answered',
  'rate_confirmed',
  'parking_spot_reservation_changed',
  'signup_step_completed',
  'registration_completed',
  'verification_submitted',
  'payment_method_added',
  'payment_method_add_failed',
  'complete_profile_blocker_viewed',
  'product_list_viewed',
  'product_viewed',
  'purchase_started',
  'purchase_failed',
  'promotion_voucher_redeemed',
  'subscription_cancellation_requested',
  'subscription_switch_requested',
  'consent_choice_submitted',
  'account_closure_requested',
  'pre_rental_damage_acknowledged',
  'damage_report_submitted',
  'condition_capture_completed',
  'condition_capture_abandoned',
  'trip_rated',
  'cleanliness_rating_submitted',
  'vehicle_filter_applied',
]);

/**
 * These are the values of `MapLocateMeButtonClick`, `QrButtonClick` and `AppModeButtonClick`. None
 * of them is in `forMessaging`, so no event goes to both messaging and attribution through these
 * lists.
 */
const forAttribution = new Set<EventName>([
  'af_map_locate_me_button_click',
  'af_qr_button_click',
  'af_map_app_mode_button_click',
]);

/**
 * True means only that the event belongs to the destination; consent and the gates are checked by
 * the caller. For example, 'trip_started' gives true for 'amplitude' and 'braze' and false for any
 * other destination, while 'af_qr_button_click' gives false for 'braze' and true for the others.
 */
export function isRoutedTo(destination: Destination, event: EventName) {
  // Answered before the lists are consulted, so a new event reaches product analytics without an
  // edit here, whereas the other destinations need it added to their set.
  if (destination === 'amplitude') return true;
  // Any destination that is neither 'amplitude' nor 'braze' falls to the attribution list, so one
  // newly added to `Destination` would get those events until it has a branch of its own.
  return (destination === 'braze' ? forMessaging : forAttribution).has(event);
}
