import { useEffect, useRef, useState } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { useBookingRequest } from '../state';

/** The sheet with the calendar: when it opens, and where the rider goes from it. */
export function useDateTimeSheet({ onApplied }: { onApplied(): void }) {
  const { track } = useAnalytics();
  const { state, clearVehicleCategory, isDateTimeModalOpen, setIsDateTimeModalOpen } = useBookingRequest();
  const { startTime, endTime, editMode, vehicleCategory } = state;
  const navigation = useAppNavigation();
  const hasWindow = Boolean(startTime && endTime);
  const hadWindow = useRef(false);
  const [applied, setApplied] = useState(0);

  // The way on waits for the next draw: the sheet has only just stored the times.
  useEffect(() => {
    if (!applied || !startTime || !endTime) return;
    track(AnalyticsEvent.BookingDatesSelected, {
      startTime: startTime.toISOString(),
      endTime: endTime.toISOString(),
      flow: 'new',
    });
    // A rider who came from a vehicle goes on with it; one who only changed the times compares anew.
    if (vehicleCategory && (!hadWindow.current || editMode === 'extend')) {
      navigation.navigate('BookingSummaryScreen');
    }
  }, [applied]);

  return {
    open() {
      hadWindow.current = hasWindow;
      setIsDateTimeModalOpen(true);
    },
    props: {
      isOpen: isDateTimeModalOpen,
      onApply() {
        setIsDateTimeModalOpen(false);
        setApplied((count) => count + 1);
        onApplied();
      },
      onClose() {
        setIsDateTimeModalOpen(false);
        if (editMode === 'extend') navigation.goBack();
        else if (!hasWindow) clearVehicleCategory();
      },
    },
  };
}
