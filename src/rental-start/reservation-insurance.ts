import { useEffect, useRef } from 'react';
import { useUpdateRentalMutation } from '#/backend/queries';
import { useActiveReservation } from '#/map/sheets';
import { toggleInsuranceAddition } from './additions';
import { useInsuranceState } from './insurance';

/** Milliseconds that the switch has to rest before it is sent: riders flip it back and forth. */
const REST = 500;

/** Changes the protection of the held vehicle. When that fails, the switch goes back to what the vehicle has. */
export function useReservationInsurance() {
  const { reservation } = useActiveReservation();
  const { pendingUpdate, forgetChoice } = useInsuranceState();
  const [updateRental] = useUpdateRentalMutation();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Who leaves before the switch has rested means it all the same.
  useEffect(() => () => void pendingUpdate.current?.(), [pendingUpdate]);

  return (isOn: boolean) => {
    if (!reservation?.id) return;
    const { id, additions } = reservation;
    let sending: Promise<void> | undefined;
    const update = async () => {
      clearTimeout(timer.current);
      const { error } = await updateRental({
        id,
        data: { additions: toggleInsuranceAddition(additions, isOn) },
      });
      if (pendingUpdate.current !== send) return;
      pendingUpdate.current = null;
      if (error) forgetChoice();
    };
    const send = () => {
      sending ??= update();
      return sending;
    };
    clearTimeout(timer.current);
    pendingUpdate.current = send;
    timer.current = setTimeout(send, REST);
  };
}
