import type { Rental } from '../../src/foundation/records';
import type { Phone } from '../phone';
import { type Button, forRiders, freeVehicle, oneOf } from './button';

const running = ({ state }: Phone, phase?: string) =>
  state().map.allRentals.filter((ride) => ride.state === 'ACTIVE' && (!phase || ride.phaseState === phase));
const holds = ({ state }: Phone) => state().map.allRentals.filter((ride) => ride.state === 'RESERVATION');

const isShut = (phone: Phone) => (ride: Rental) => phone.app().selectIsShut(phone.state(), ride);

const take = (startRentalState: 'RESERVATION' | 'ACTIVE', isScanned = false) =>
  forRiders((phone, pick) => {
    const { createReservation, rentalOperation } = phone.state().map;
    const vehicle = freeVehicle(phone, pick);
    if (!vehicle || createReservation.inProgress || rentalOperation.inProgress) return undefined;
    const { id: vehicleId, code: vehicleCode } = vehicle;
    return phone.app().map.createReservation({
      startRentalState,
      ...(isScanned ? { vehicleCode } : { vehicleId }),
    });
  });

const operate = (operation: 'START' | 'PARK' | 'DRIVE', find: (phone: Phone) => { id: number }[]) =>
  forRiders((phone, pick) => {
    const ride = oneOf(find(phone), pick);
    if (!ride || phone.state().map.rentalOperation.inProgress) return undefined;
    return phone.app().map.rentalOperation({ rentalId: ride.id, state: operation });
  });

export const rides = {
  'hold a vehicle': take('RESERVATION'),
  'take a vehicle': take('ACTIVE'),
  'scan a vehicle': take('ACTIVE', true),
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
  'open the vehicle': operate('DRIVE', (phone) => running(phone, 'DRIVING').filter(isShut(phone))),
  park: operate('PARK', (phone) => running(phone, 'DRIVING').filter((ride) => !isShut(phone)(ride))),
  'drive on': operate('DRIVE', (phone) => running(phone, 'PARKING')),
  'end the ride': forRiders((phone, pick) => {
    const { endRentalRequirements, rentalOperation } = phone.state().map;
    const rental = oneOf(running(phone), pick);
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
    return map.submitFeedback({ rentalId: id, rating: 1 + (pick % 5), ratingDescription: '' });
  }),
  'report a damage': forRiders((phone, pick) => {
    const ride = oneOf(running(phone), pick);
    if (!ride?.vehicle || phone.state().damage.reportDamage.inProgress) return undefined;
    const { id: currentRentalId, vehicle } = ride;
    return phone.app().reportDamage({ vehicleId: vehicle.id, currentRentalId, part: 'bell', files: [] });
  }),
} satisfies Record<string, Button>;
