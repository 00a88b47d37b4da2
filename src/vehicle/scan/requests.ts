import { useCallback } from 'react';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { useSelectedVehicle } from '#/backend/queries';
import { INSURANCE } from '#/foundation/constants';
import type { RentalType, Vehicle } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { createReservation, rentalOperation } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { useRentalRequestPayloadBuilder } from '#/rental-start/request-payload';

/** Thrown when a ride couldn't be started, or when only what follows its start went wrong. */
export class StartFailure extends Error {
  readonly started: boolean;
  constructor({ started, reason }: { started?: boolean; reason?: string }) {
    super(reason);
    this.started = Boolean(started);
  }
}

interface Wish {
  code: string;
  /** Who pays, where the rider was asked. Otherwise the choice in the sheet counts. */
  type?: RentalType;
  isInsured: boolean;
}

/** The hold that a code starts, where the operator wants codes. Who pays for it was settled when it was made. */
export function findHoldToStart(state: RootState) {
  const { rental } = state.map;
  const isStarted =
    selectRentalSettings(state).qrUnlock && isRental(rental) && rental.state === 'RESERVATION';
  return isStarted ? rental : undefined;
}

const isBusy = () => {
  const { createReservation: creating, rentalOperation: operating } = getState().map;
  return creating.inProgress || operating.inProgress;
};

/**
 * Starts the rider's hold by its code where the operator wants codes, or a new ride. Gives the vehicle once the ride
 * has begun, and nothing while another request is under way.
 */
export function useStartByCode() {
  const dispatch = useAppDispatch();
  const selectedId = useAppSelector(({ map }) => map.selectedSharingVehicle.id);
  const { currentData: seen } = useSelectedVehicle(selectedId);
  const build = useRentalRequestPayloadBuilder();
  return useCallback(
    async ({ code, type, isInsured }: Wish): Promise<Vehicle | undefined> => {
      if (isBusy()) return undefined;
      const held = findHoldToStart(getState());
      // The record of the vehicle that the rider looked at goes along: it holds the rate that they chose.
      const vehicle = { ...(seen?.code === code && seen), code, codeScanned: true };
      return new Promise((resolve, reject) => {
        const handles = {
          onStartHandle: resolve,
          onErrorHandle: (failure: { started?: boolean; reason?: string }) =>
            reject(new StartFailure(failure)),
        };
        if (held) {
          const additions = isInsured ? { additions: [INSURANCE] } : {};
          dispatch(
            rentalOperation({
              rentalId: held.id,
              state: 'START',
              vehicleCode: code,
              ...additions,
              ...handles,
            }),
          );
        } else {
          const request = build({
            vehicle,
            startRentalState: 'ACTIVE',
            accountType: type,
            withInsurance: isInsured,
          });
          dispatch(createReservation({ ...request, ...handles }));
        }
      });
    },
    [seen, build],
  );
}
