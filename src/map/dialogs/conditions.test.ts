import type { RootState } from '#/foundation/store';
import * as when from './conditions';
import type { OpenDialogs } from './host';

const closed = { isFilterOpen: false, isCancelling: false, rentalTutorial: null } as OpenDialogs;
const place = { type: 'Point', coordinates: [16.4, 48.2] };
const vehicle = { id: 7, categoryId: 1, position: place };
const booking = { id: 4, state: 'APPROVED', startTime: '2026-05-04T10:00:00Z' };
const start = {
  appMode: 'FREE_FLOATING',
  rental: {},
  getActiveRental: { rental: {} },
  stateBooking: '',
  activeBooking: { booking: null },
  chooseEndStationOperation: { opened: false },
  vehiclesCategories: { categories: [{ id: 1, appProperties: { tailbox: 'true', type: 'SCOOTER' } }] },
  selectedSharingVehicle: {},
  pointsOfInterest: { selectedPoint: null },
  OCPIStations: { selectedPoint: null },
  rentalRequirements: { requirements: [] },
  isOpenActiveBookingDialog: true,
};
const stateOf = (map: object, more: { bookings?: object[]; station?: object } = {}) =>
  ({
    map: { ...start, ...map },
    docking: { selectedDockingStation: more.station ?? null },
    bookings: { getBookings: { bookings: more.bookings ?? [] } },
    auth: { settings: { rental: { displayRentalRequirements: true }, map: { useNavigateToStart: true } } },
  }) as unknown as RootState;

const riding = { rental: { id: 1, state: 'ACTIVE', vehicle, startPosition: place } };
const holding = { rental: { id: 1, state: 'RESERVATION', vehicle } };
const atStation = { appMode: 'STATION_BASED', stateBooking: 'APPROVED', activeBooking: { booking } };
const handedOver = { ...atStation, activeBooking: { booking: { ...booking, state: 'DELIVERED' } } };

const rules = {
  canBeGuidedBack: when.canBeGuidedBack,
  canChoosePlace: when.canChoosePlace,
  canInsure: when.canInsure,
  checksInTogether: when.checksInTogether,
  choosesPlace: when.choosesPlace,
  hasTailbox: when.hasTailbox,
  looksAtDockingStation: when.looksAtDockingStation,
  looksAtPlace: when.looksAtPlace,
  looksAtVehicle: when.looksAtVehicle,
  picksUp: when.picksUp,
  rides: when.rides,
  seesHold: when.seesHold,
  startsBooking: when.startsBooking,
};
const shown = (state: RootState, open = closed) =>
  Object.entries(rules).flatMap(([name, isShown]) => (isShown(state, open) ? name : []));

test.each<[string, RootState, string[]]>([
  ['nothing chosen', stateOf({}), []],
  ['a vehicle is looked at', stateOf({ selectedSharingVehicle: vehicle }), ['canInsure', 'looksAtVehicle']],
  ['a vehicle is held', stateOf(holding), ['seesHold']],
  ['a ride', stateOf(riding), ['canBeGuidedBack', 'hasTailbox', 'rides']],
  [
    'the ride steps back for a docking station',
    stateOf(riding, { station: { id: 3 } }),
    ['canBeGuidedBack', 'hasTailbox', 'looksAtDockingStation'],
  ],
  ['a place', stateOf({ pointsOfInterest: { selectedPoint: { id: 1 } } }), ['looksAtPlace']],
  [
    'a place while a damage is looked into',
    stateOf({ pointsOfInterest: { selectedPoint: { id: 1 } }, checkingDamageReport: true }),
    [],
  ],
  ['a booked vehicle stands ready', stateOf(atStation, { bookings: [booking] }), ['picksUp']],
  [
    'two that begin together',
    stateOf(atStation, { bookings: [booking, { ...booking, id: 5 }] }),
    ['checksInTogether'],
  ],
  [
    'one of them was declined',
    stateOf(atStation, { bookings: [booking, { ...booking, id: 5, state: 'DECLINED' }] }),
    ['picksUp'],
  ],
  ['a booked vehicle was handed over', stateOf(handedOver), ['startsBooking']],
  [
    'a booking at a place of the rider’s own',
    stateOf({ appMode: 'CUSTOM_LOCATION' }),
    ['canChoosePlace', 'choosesPlace'],
  ],
])('%s', (_, state, expected) => {
  expect(shown(state)).toEqual(expected);
});

test('who is about to give up a hold sees nothing else of it', () => {
  expect(shown(stateOf(holding), { ...closed, isCancelling: true })).toEqual([]);
});
