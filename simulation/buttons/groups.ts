import type { Phone } from '../phone';
import { type Button, forRiders, oneOf } from './button';

const freeVehicle = ({ state }: Phone, pick: number) => {
  const vehicle = oneOf(state().map.getAllVehicles.vehicles, pick);
  return vehicle && { vehicleId: vehicle.id, code: vehicle.code ?? '', categoryId: vehicle.categoryId ?? 0 };
};

export const groups = {
  'begin a group ride': forRiders((phone, pick) => {
    const seed = freeVehicle(phone, pick);
    const { groupRide } = phone.state();
    return seed && !groupRide.isSetUp && phone.app().group.groupRideStarted({ seed });
  }),
  'add a vehicle to the group': forRiders((phone, pick) => {
    const vehicle = freeVehicle(phone, pick);
    return vehicle && phone.state().groupRide.isSetUp && phone.app().group.vehicleQueued(vehicle);
  }),
  'start a vehicle of the group': forRiders(({ state, app }, pick) => {
    const { group, map } = app();
    const waiting = oneOf(
      state().groupRide.waiting.filter(({ rentalId }) => !rentalId),
      pick,
    );
    if (!waiting || group.selectIsGroupBusy(state())) return undefined;
    const { number: waitingNumber, vehicleId } = waiting;
    return (dispatch) =>
      dispatch(
        group.runGroupAction({
          kind: 'start',
          waitingNumber,
          task: async () => dispatch(map.createReservation({ vehicleId, startRentalState: 'ACTIVE' })),
        }),
      );
  }),
} satisfies Record<string, Button>;
