import type { Rental } from '../../src/foundation/records';
import type { Wanted } from '../bundle';
import type { Phone } from '../phone';
import { type Button, forRiders, freeVehicle, oneOf } from './button';

const nextVehicle = (phone: Phone, pick: number) => {
  const vehicle = freeVehicle(phone, pick);
  return vehicle && { vehicleId: vehicle.id, code: vehicle.code ?? '', categoryId: vehicle.categoryId ?? 0 };
};
const waiting = ({ state }: Phone) => state().groupRide.waiting.filter(({ rentalId }) => !rentalId);
const running = ({ state }: Phone) => state().map.allRentals.filter((ride) => ride.state === 'ACTIVE');

const isClosed = (ride: Rental, { app, state }: Phone) =>
  ride.phaseState === 'PARKING' || app().selectIsShut(state(), ride);

/** The buttons in the row of a vehicle that the group rides. */
const inRow = (
  kind: 'park' | 'unlock' | 'end',
  isOffered: (ride: Rental, phone: Phone) => boolean,
  act: (phone: Phone, ride: Rental) => Wanted | false,
) =>
  forRiders((phone, pick) => {
    const { group } = phone.app();
    const ride = oneOf(
      running(phone).filter((one) => isOffered(one, phone)),
      pick,
    );
    const { groupRide } = phone.state();
    if (!ride || !group.isGroupRide(groupRide, running(phone)) || group.selectIsGroupBusy(phone.state()))
      return undefined;
    return (dispatch) => {
      const task = async () => {
        const wanted = act(phone, ride);
        if (wanted) dispatch(wanted);
      };
      return dispatch(group.runGroupAction({ kind, rentalId: ride.id, task }));
    };
  });

const operate =
  (operation: 'PARK' | 'DRIVE') =>
  ({ app, state }: Phone, { id }: Rental) =>
    !app().selectIsRideChanging(state()) && app().map.rentalOperation({ rentalId: id, state: operation });

export const groups = {
  'begin a group ride': forRiders((phone, pick) => {
    const seed = nextVehicle(phone, pick);
    const { groupRide } = phone.state();
    return seed && !groupRide.isSetUp && phone.app().group.groupRideStarted({ seed });
  }),
  'add a vehicle to the group': forRiders((phone, pick) => {
    const vehicle = nextVehicle(phone, pick);
    return vehicle && phone.state().groupRide.isSetUp && phone.app().group.vehicleQueued(vehicle);
  }),
  'take a vehicle out of the group': forRiders((phone, pick) => {
    const { group } = phone.app();
    const vehicle = oneOf(waiting(phone), pick);
    return vehicle && !group.selectIsGroupBusy(phone.state()) && group.vehicleRemoved(vehicle.number);
  }),
  'start a vehicle of the group': forRiders((phone, pick) => {
    const { group, requestGroupRental } = phone.app();
    const vehicle = oneOf(waiting(phone), pick);
    if (!vehicle || group.selectIsGroupBusy(phone.state())) return undefined;
    const { number: waitingNumber, vehicleId } = vehicle;
    return (dispatch) => {
      const request = { vehicleId, startRentalState: 'ACTIVE' } as const;
      // A failure needs nothing more here: the rider has been told of it.
      const task = () => requestGroupRental(dispatch, waitingNumber, request).catch(() => {});
      return dispatch(group.runGroupAction({ kind: 'start', waitingNumber, task }));
    };
  }),
  'park a vehicle of the group': inRow('park', (ride, phone) => !isClosed(ride, phone), operate('PARK')),
  'unlock a vehicle of the group': inRow('unlock', isClosed, operate('DRIVE')),
  'end a vehicle of the group': inRow(
    'end',
    () => true,
    ({ app, state }, rental) => {
      const { map, selectIsRideChanging, selectIsRideEndChecked, NavigationService: navigation } = app();
      if (selectIsRideChanging(state()) || selectIsRideEndChecked(state())) return false;
      return map.getEndRentalRequirements({ rental, navigation, takePhotoAfterRental: false });
    },
  ),
  'give the group up': forRiders((phone) => {
    const { group } = phone.app();
    const { groupRide } = phone.state();
    const isRiding = running(phone).length > 0 || groupRide.waiting.some(({ rentalId }) => rentalId);
    return groupRide.isSetUp && !isRiding && !group.selectIsGroupBusy(phone.state()) && group.groupReset();
  }),
} satisfies Record<string, Button>;
