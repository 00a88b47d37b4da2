import type { Phone } from '../phone';
import { type Button, forRiders, oneOf } from './button';

/** Kick-scooters, mopeds and city bikes: nothing has to be photographed or checked before they start. */
const SIMPLE = [1, 2, 4];

const rides = ({ state }: Phone, phase?: string) =>
  state().map.allRentals.filter((ride) => ride.state === 'ACTIVE' && (!phase || ride.phaseState === phase));
const holds = ({ state }: Phone) => state().map.allRentals.filter((ride) => ride.state === 'RESERVATION');

const take = (startRentalState: 'RESERVATION' | 'ACTIVE') =>
  forRiders(({ state, app }, pick) => {
    const { getAllVehicles, createReservation } = state().map;
    const vehicle = oneOf(
      getAllVehicles.vehicles.filter(({ categoryId }) => SIMPLE.includes(categoryId)),
      pick,
    );
    if (!vehicle || createReservation.inProgress) return undefined;
    return app().map.createReservation({ startRentalState, vehicleId: vehicle.id });
  });

const operate = (operation: 'START' | 'PARK' | 'DRIVE', find: (phone: Phone) => { id: number }[]) =>
  forRiders((phone, pick) => {
    const ride = oneOf(find(phone), pick);
    if (!ride || phone.state().map.rentalOperation.inProgress) return undefined;
    return phone.app().map.rentalOperation({ rentalId: ride.id, state: operation });
  });

export const rideButtons = {
  'hold a vehicle': take('RESERVATION'),
  'take a vehicle': take('ACTIVE'),
  'hold it longer': forRiders((phone, pick) => {
    const hold = oneOf(holds(phone), pick);
    if (!hold || phone.state().map.reservationExtension.inProgress) return undefined;
    return phone.app().map.extendReservationTime({ rentalId: hold.id, time: 15 });
  }),
  'give it back': forRiders((phone, pick) => {
    const hold = oneOf(holds(phone), pick);
    if (!hold || phone.state().map.cancelReservation.inProgress) return undefined;
    return phone.app().map.cancelReservation({ rentalId: hold.id });
  }),
  'start the ride': operate('START', holds),
  park: operate('PARK', (phone) => rides(phone, 'DRIVING')),
  'drive on': operate('DRIVE', (phone) => rides(phone, 'PARKING')),
  'end the ride': forRiders((phone, pick) => {
    const { endRentalRequirements, rentalOperation } = phone.state().map;
    const rental = oneOf(rides(phone), pick);
    if (!rental || endRentalRequirements.inProgress || rentalOperation.inProgress) return undefined;
    const { map, NavigationService: navigation } = phone.app();
    return map.getEndRentalRequirements({ rental, navigation, takePhotoAfterRental: false });
  }),
  'rate the ride': forRiders((phone, pick) => {
    const { service, inFront } = phone.screens();
    const { name, params } = inFront();
    const { id } = (params?.rental ?? {}) as { id?: number };
    if (name !== 'Summary' || !id) return undefined;
    const { map } = phone.app();
    service.back();
    return [
      map.setMultipleRentalProcess(false, null, ''),
      map.submitFeedback({ rentalId: id, rating: 1 + (pick % 5), ratingDescription: '' }),
    ];
  }),
} satisfies Record<string, Button>;
