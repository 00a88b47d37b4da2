import type { Ref } from 'react';
import type { BottomSheetRef } from '#/components/bottom-sheet';
import { Settings, useSettings } from '#/components/settings';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { Errors } from '#/foundation/failure';
import type { Booking } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { BookingResultModal } from '../parts/booking-result-modal';
import type { BookingsParams } from './params';

interface SheetProps {
  sheet: Ref<BottomSheetRef>;
  onButtonPress(): void;
  onClose(): void;
}

const useCategoryName = (wanted?: number) =>
  useAppSelector(({ map }) => map.vehiclesCategories.categories.find(({ id }) => id === wanted)?.name);

/** The time zone of the station on the map, which may have been loaded later than the booking. */
const useZoneOf = (branchId?: number | null, known?: string) =>
  useAppSelector(({ map }) =>
    branchId ? (map.branch.find(({ id }) => id === branchId)?.timeZoneId ?? known) : known,
  );

interface BookedProps extends SheetProps {
  booked: NonNullable<BookingsParams['successBookingModal']>;
  isActiveRide: boolean;
}

export function BookedSheet({ booked, isActiveRide, sheet, onButtonPress, onClose }: BookedProps) {
  const title = isActiveRide ? 'successTitleEdit' : 'successTitle';
  return (
    <BookingResultModal
      bottomSheetRef={sheet}
      iconName="check"
      iconColor={inkOn(Colors.colors.BACKGROUND, Colors.colors.SUCCESS)}
      title={strings(`Booking.bookingResultModal.${booked.isRequestBooking ? 'submittedTitle' : title}`)}
      vehicleName={useCategoryName(booked.vehicleCategoryId)}
      startDate={booked.startTime ?? ''}
      endDate={booked.endTime ?? ''}
      timeZoneId={useZoneOf(booked.branchId)}
      endTimeZoneId={useZoneOf(booked.endBranchId)}
      cancellationInformation={booked.cancellationInformation}
      showAddToCalendar
      buttonLabel={strings('Booking.bookingResultModal.ok')}
      onButtonPress={onButtonPress}
      onClose={onClose}
    />
  );
}

/** What is known of the booking that the rider wants to cancel. */
export type CancelledBooking = Pick<Booking, 'id'> & Partial<Booking<unknown>>;

function explain({ data }: Errors) {
  if (data?.errorCode === 'RATE_LIMITED') return strings('Alert.ridersEnjoyingService');
  return [data?.errorCode, data?.userMessage].filter(Boolean).join(' ');
}

interface NotCancelledProps extends SheetProps {
  errors: Errors;
  booking?: CancelledBooking;
}

export function NotCancelledSheet({ errors, booking, sheet, onButtonPress, onClose }: NotCancelledProps) {
  const support = useSettings().getSetting(Settings.SUPPORT_METHODS, ({ email }) => email);
  return (
    <BookingResultModal
      bottomSheetRef={sheet}
      iconName="trash"
      iconColor={inkOn(Colors.colors.BACKGROUND, Colors.colors.DANGER)}
      title={strings('Booking.bookingResultModal.unableToCancelTitle')}
      errorText={explain(errors)}
      vehicleName={useCategoryName(booking?.vehicleCategoryId)}
      startDate={booking?.startTime ?? ''}
      endDate={booking?.endTime ?? ''}
      timeZoneId={useZoneOf(booking?.branchId, booking?.branch?.timeZoneId)}
      endTimeZoneId={useZoneOf(booking?.endBranchId, booking?.endBranch?.timeZoneId)}
      buttonLabel={strings('Booking.bookingResultModal.tryAgain')}
      onButtonPress={onButtonPress}
      supportUrl={support || undefined}
      onClose={onClose}
    />
  );
}
