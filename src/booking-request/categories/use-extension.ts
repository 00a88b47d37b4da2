import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useRef } from 'react';
import { useExplained } from '#/foundation/failure/use-explained';
import { useAppNavigation } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { useRequestCanExtendBookingQuery } from '../service';
import { useBookingRequest } from '../state';

/** Tells once why the flow can't go on, and closes it. */
export function useDeadEnd() {
  const navigation = useAppNavigation();
  const isTold = useRef(false);
  return (message: TextKey) => {
    if (isTold.current) return;
    isTold.current = true;
    const goBack = () => navigation.goBack();
    showAlert({
      title: strings('Alert.info'),
      message: strings(message),
      buttons: [{ text: strings('Alert.ok'), onPress: goBack }],
    });
  };
}

/** Whether the rider may keep the vehicle for longer. The operator's answer also says until when. */
export function useExtension() {
  const { state, patch } = useBookingRequest();
  const { editMode, bookingId, maxReturnTime } = state;
  const { currentData, isFetching, error } = useRequestCanExtendBookingQuery(
    editMode === 'extend' && bookingId ? bookingId : skipToken,
  );
  useExplained(error);
  const endHere = useDeadEnd();
  const latestEnd = currentData?.extendable ? currentData.extendableUpToTime : undefined;

  useEffect(() => {
    const latest = latestEnd && new Date(latestEnd);
    if (latest && latest.getTime() !== maxReturnTime?.getTime()) patch({ maxReturnTime: latest });
  }, [latestEnd, maxReturnTime, patch]);

  useEffect(() => {
    if (currentData?.extendable === false) endHere('Bookings.cantExtendDescription');
  }, [currentData]);

  return { canExtend: !isFetching && currentData?.extendable === true };
}
