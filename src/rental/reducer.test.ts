import type { UnknownAction } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { Booking, Rental, Vehicle, VehicleCategory } from '#/foundation/records';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import * as map from './actions';
import { mapReducer } from './reducer';
import { initialMapState, type MapState } from './state';

const play = (...actions: UnknownAction[]) => actions.reduce<MapState | undefined>(mapReducer, undefined)!;

const ride = (id: number, state: string, more = {}) =>
  ({ id, state, vehicle: { id: id * 10 }, ...more }) as Rental;
const booking = { id: 90, state: 'APPROVED', startTime: '', endTime: '' } as Booking;

describe('the rides', () => {
  test('the first of the list is the current one, and none empties it', () => {
    const two = play(map.getActiveRentalSuccess([ride(1, 'ACTIVE'), ride(2, 'ACTIVE')]));
    expect([two.rental.id, two.getActiveRental.rental.id, two.allRentals.length]).toEqual([1, 1, 2]);
    const none = mapReducer(two, map.getActiveRentalSuccess([]));
    expect([none.rental, none.getActiveRental.rental, none.allRentals]).toEqual([{}, {}, []]);
  });

  test('of several, the one on the screen is the current one, until it ends', () => {
    const listed = map.getActiveRentalSuccess([ride(1, 'ACTIVE'), ride(2, 'ACTIVE')]);
    const current = (...more: UnknownAction[]) => {
      const { rental, getActiveRental } = play(listed, map.showRide(2), ...more);
      return [rental.id, getActiveRental.rental.id];
    };
    expect(current()).toEqual([2, 2]);
    expect(current(listed)).toEqual([2, 2]);
    expect(current(map.rentalOperationSuccess(ride(1, 'ACTIVE')), listed)).toEqual([2, 2]);
    expect(current(map.getActiveRentalSuccess([ride(1, 'ACTIVE')]))).toEqual([1, 1]);
  });

  test('an operation changes its own ride in the list, and adds none', () => {
    const listed = map.getActiveRentalSuccess([ride(1, 'ACTIVE'), ride(2, 'ACTIVE')]);
    const ended = play(listed, map.rentalOperationSuccess(ride(2, 'ENDED')));
    expect(ended.allRentals.map(({ state }) => state)).toEqual(['ACTIVE', 'ENDED']);
    const unknown = play(listed, map.rentalOperationSuccess(ride(3, 'ACTIVE')));
    expect([unknown.rental.id, unknown.allRentals.length]).toEqual([3, 2]);
  });

  test('locating a vehicle adds to the ride and never makes one', () => {
    const located = map.locateVehicleSuccess({ state: 'ENDED', currency: 'EUR' });
    expect(play(map.getActiveRentalSuccess([ride(1, 'ACTIVE')]), located).rental).toMatchObject({
      state: 'ACTIVE',
      currency: 'EUR',
    });
    expect(play(located).rental).toEqual({});
  });

  test.each([
    ['nothing', [], 90, 'APPROVED'],
    ['a ride', [ride(1, 'ACTIVE')], 1, ''],
    ['another vehicle on hold', [ride(1, 'RESERVATION')], 1, 'APPROVED'],
    ['the hold that belongs to it', [ride(1, 'RESERVATION', { bookingId: 90 })], 90, 'APPROVED'],
  ])('a booking whose time has come, beside %s', (_, rides, shownId, stateBooking) => {
    const state = play(map.getActiveRentalSuccess(rides), map.getActivebookingVehicleSuccess(booking));
    expect([state.rental.id, state.stateBooking]).toEqual([shownId, stateBooking]);
    expect(state.activeBooking.inProgress).toBe(false);
  });
});

test('a category takes over what its parent says, except where it says otherwise', () => {
  const categories = [
    { id: 2, parentId: 1, name: 'Child', appProperties: { name: 'Own' } },
    { id: 1, name: 'Parent', appProperties: { name: 'Parent', type: 'CAR' } },
    { id: 3, parentId: 99, name: 'Orphan', appProperties: { type: 'BIKE' } },
  ] as VehicleCategory[];
  const [child, , orphan] = play(map.getVehiclesCategoriesSuccess(categories)).vehiclesCategories.categories;
  expect(child?.appProperties).toEqual({ name: 'Own', type: 'CAR' });
  expect(orphan?.appProperties).toEqual({ type: 'BIKE' });
});

test('a place chosen by hand never goes into the booking of a station, nor into a change of one', () => {
  const station = map.openBookingDialog({ id: 12 } as never);
  const chosen = [map.setCustomLocationCoords([16, 48]), map.openBookingDialog({ name: 'Here' } as never)];
  const place = (...more: UnknownAction[]) => play(...chosen, ...more).customLocationCoords;
  // In the dialog for a chosen place, the rider takes a vehicle of some station.
  expect(place(station)).toEqual([16, 48]);
  expect(place(map.closeBookingDialog(), station)).toEqual([null, null]);
});

test('a booking belongs to the station or place that was opened last', () => {
  const open = (station: object) => map.openBookingDialog(station as never);
  const back = map.setBookingData({ endBranchId: 12 } as never);
  const last = (...more: UnknownAction[]) => {
    const { branchId, endBranchId } = play(open({ id: 12 }), ...more).bookingData;
    return [branchId, endBranchId];
  };
  expect(last(map.closeBookingDialog(), open({ name: 'Here' }))).toEqual(['', null]);
  // The trip that ended where it began still does so.
  expect(last(back, open({ id: 14 }))).toEqual([14, 14]);
  expect(last(map.setBookingData({ endBranchId: 11 } as never), open({ id: 14 }))).toEqual([14, 11]);
});

test('the next booking neither ends where the last one did nor hangs on it', () => {
  const last = { endBranchId: 9, vehicleCategoryId: 5, linkedBookingId: 3 } as never;
  const { bookingData } = play(
    map.setBookingData(last),
    map.closeBookingDialog(),
    map.openBookingDialog({ id: 12 } as never),
  );
  expect(bookingData).toMatchObject({ branchId: 12, endBranchId: null });
  expect([bookingData.vehicleCategoryId, bookingData.linkedBookingId]).toEqual([undefined, undefined]);
});

test('a change whose answer comes late leaves the one alone that the rider has begun since', () => {
  const { bookingData } = play(
    map.setBookingData({ editedBooking: { id: 8 } }),
    map.openBookingDialog({ id: 12 } as never),
    map.editBookingSuccess({ id: 7 } as never),
  );
  expect(bookingData.editedBooking?.id).toBe(8);
});

test('requirements are kept once for each category, the newest last asked', () => {
  const entry = (categoryId: number, branchId: number) =>
    map.getRentalRequirementsSuccess({ categoryId, requirementsArray: [], request: { branchId } });
  const { requirements } = play(entry(1, 5), entry(2, 5), entry(1, 6)).rentalRequirements;
  expect(requirements.map(({ categoryId, request }) => [categoryId, request.branchId])).toEqual([
    [1, 6],
    [2, 5],
  ]);
});

test('an unchanged legend, sent with each camera move, leaves the state as it is', () => {
  const shown = map.setInfoDialog({ isVisible: true, type: 'mapOverlayWarning' });
  const state = play(shown);
  expect(mapReducer(state, shown)).toBe(state);
  const fresh = initialMapState();
  expect(mapReducer(fresh, map.setInfoDialog({ ...fresh.infoDialog, x: 1 }))).toBe(fresh);
});

test('walking minutes go with their route', () => {
  const routed = [
    map.setDuration({ duration: 7 }),
    map.getDirectionSuccess({ direction: { paths: [] }, lastRequestParams: null }),
  ];
  expect(play(...routed, map.getDirectionReset()).duration).toBe(0);
  expect(play(...routed, map.getDirectionFail()).duration).toBe(0);
});

describe('during a ride on a vehicle of the street, nothing leads the map to the stations', () => {
  const riding = map.getActiveRentalSuccess([ride(1, 'ACTIVE')]);
  const atStations = map.setModeApp('STATION_BASED');
  const stored = { map: { ...play(riding), appMode: 'STATION_BASED' } };

  test.each([
    ['a booking or a link', play(map.setModeApp('FREE_FLOATING'), riding, atStations)],
    ['a station’s link', play(riding, map.switchToBookingStation(5))],
    ['a ride that began there', play(atStations, riding)],
    ['the last visit', play(stateRestored(stored as never))],
    ['what was wanted meanwhile', play(riding, atStations, map.getActiveRentalSuccess([]))],
  ])('%s', (_, state) => expect(state.appMode).toBe('FREE_FLOATING'));

  test('a booked ride stays at its stations', () => {
    const booked = map.getActiveRentalSuccess([{ ...ride(1, 'ACTIVE'), bookingId: 7 }]);
    expect(play(atStations, booked).appMode).toBe('STATION_BASED');
  });
});

describe('a restart', () => {
  const before = play(
    map.setModeApp('FREE_FLOATING'),
    map.getActiveRentalSuccess([ride(1, 'ACTIVE'), ride(2, 'ACTIVE')]),
    map.preRentalDamageReportOpened(1),
    map.getAllVehicles(),
    map.getAllVehiclesSuccess([{ id: 7 } as Vehicle]),
    map.setLastLoadedCircleArea({ latitude: 48, longitude: 16, rad: 2 }),
    map.rentalOperation({ rentalId: 1, state: 'PARK' }),
    map.getBranch(),
    map.setBluetoothInProgress(true),
    map.openActiveBookingDialog(false),
    map.openRadarModal(true),
    map.selectSharingVehicleSuccess({ id: 7 }),
  );
  const stored = JSON.parse(JSON.stringify({ ...before, olderMember: 1, radarRadius: undefined }));
  const restored = play(map.setRadarRadius(5), stateRestored({ map: stored }));

  test('brings the rides back at once', () => {
    expect(restored.allRentals).toEqual(before.allRentals);
    expect([restored.rental.id, restored.appMode]).toEqual([1, 'FREE_FLOATING']);
    expect(restored.preRentalDamageReportPending).toEqual({ rentalId: 1 });
  });

  test('shows nothing as running, open or selected', () => {
    expect(JSON.stringify(restored)).not.toContain('"inProgress":true');
    expect([restored.radar.isOpenRadarModal, restored.preRentalDamageReportIsOpen]).toEqual([false, false]);
    expect([restored.isOpenActiveBookingDialog, restored.selectedSharingVehicle]).toEqual([true, {}]);
  });

  test('forgets the vehicles together with the area that they were loaded for', () => {
    expect(restored.getAllVehicles.vehicles).toEqual([]);
    expect(restored.lastLoadedCircleArea.rad).toBe(0);
  });

  test('fills what the stored form lacks and keeps what it has more', () => {
    expect(restored.radarRadius).toBe(-1);
    expect(restored).toHaveProperty('olderMember', 1);
    expect(play(map.setRadarRadius(5), stateRestored())).toEqual(initialMapState());
  });

  test('logging out leaves nothing of the rider', () => {
    expect(mapReducer(restored, logoutUser())).toEqual(initialMapState());
  });
});

test('a charger is left when the rider turns to a vehicle, a station or a place', () => {
  const charger = map.selectOCPIStation({ id: 5 } as never);
  expect(play(charger).OCPIStations.selectedPoint).toEqual({ id: 5 });
  expect(play(charger, map.selectPointsOfInterest(null)).OCPIStations.selectedPoint).toBeNull();
});
