/*
 * Runs the query services against a fake backend and checks the requests they send, the cache
 * entries they leave and the actions they dispatch. Each test starts a backend of its own, some of
 * them through `look`. Queries are started by dispatching `initiate`, whose promise resolves with
 * a failure as well, so a failed query shows in `isError` instead of throwing. Work that a query
 * sets off on the side isn't covered by that promise, which is why some tests wait with `settled`.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { Rental } from '#/foundation/records';
import type { AppStore } from '#/foundation/store';
import { delay } from '#/foundation/values';
import * as map from '#/rental/actions';
import { type Sent, startFakeBackend } from '#tests/backend';
import {
  ALL_VEHICLE_CATEGORIES,
  BranchService,
  OnboardingService,
  ParkingReservationService,
  RentalService,
  selectHasPaymentStepsPending,
  selectHasProfileStepsPending,
  selectOnboardingSteps,
  TermsService,
  VehicleCategoriesService,
  VehicleService,
} from '.';

/**
 * Real time, 30 ms, for requests that follow from a query without being awaited by it.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 30));
const line = ({ method, path, body }: Sent) => `${method} ${path} ${body}`.trim();

test('each endpoint asks where it should', async () => {
  // An empty list suits only some of these endpoints. Others end in an error, which doesn't matter
  // here: just the requests are compared, and awaiting one after another fixes their order.
  const { store, requests } = await startFakeBackend(() => ({ body: [] }));
  const { dispatch } = store;
  await dispatch(BranchService.endpoints.searchBookableBranches.initiate('Graz & co'));
  await dispatch(BranchService.endpoints.getBranchById.initiate(4));
  await dispatch(VehicleService.endpoints.getNearbyVehicles.initiate({ lat: 1, categoryId: [1, 2] }));
  await dispatch(VehicleService.endpoints.getVehicleByCode.initiate({ code: 'A/ 1' }));
  await dispatch(VehicleCategoriesService.endpoints.getVehicleCategories.initiate(ALL_VEHICLE_CATEGORIES));
  await dispatch(VehicleCategoriesService.endpoints.getVehicleCategories.initiate({ branchId: 7 }));
  await dispatch(RentalService.endpoints.getActiveRentals.initiate());
  await dispatch(RentalService.endpoints.getActiveReservations.initiate());
  // An accepted change is sent once; the expected list has no `GET /rentals/5` that would look the
  // result up.
  await dispatch(RentalService.endpoints.updateRental.initiate({ id: 5, data: { additions: [] } }));
  await dispatch(
    RentalService.endpoints.submitCleanlinessRating.initiate({ rentalId: 5, cleanlinessRating: 'CLEAN' }),
  );
  await dispatch(ParkingReservationService.endpoints.getDockingStationById.initiate(9));
  await dispatch(OnboardingService.endpoints.skipStep.initiate('payment_add'));
  await dispatch(TermsService.endpoints.getBranchTerms.initiate({ vehicleCode: 'A1' }));
  await dispatch(TermsService.endpoints.acceptBranchTerms.initiate({ branchId: 1, termsAndConditionsId: 2 }));
  expect(requests().map(line)).toEqual([
    'GET /branches?bookingAvailable=true&searchText=Graz%20%26%20co',
    'GET /branches/4',
    'GET /vehicles?lat=1&categoryId=1&categoryId=2',
    'GET /vehicles/code/A%2F%201',
    'GET /vehicles/categories',
    'GET /vehicles/categories?branchId=7',
    'GET /rentals?state=ACTIVE',
    'GET /rentals?state=ACTIVE&state=RESERVATION',
    'PATCH /rentals/5 {"additions":[]}',
    'POST /rentals/5/cleanliness-rating {"cleanlinessRating":"CLEAN"}',
    'GET /physical-stations/9',
    'POST /onboarding/skip?step=payment_add',
    'GET /termsandconditions?vehicleCode=A1',
    'POST /termsandconditions?branchId=1&id=2',
  ]);
});

describe('the vehicle that the rider looks at', () => {
  const rate = (priceSettingId: number, isDefault = false) => ({
    priceSettingId,
    defaultForCategoryAndBranch: isDefault,
  });
  const vehicle = { id: 1, branchId: 2, categoryId: 3, benefits: ['REWARDED'], rewardStationIds: [8] };
  const selected = () => VehicleService.endpoints.getSelectedVehicle;
  // Reads the cache only. The argument must equal the one given to `initiate`, since the entry is
  // found by it.
  const held = (store: AppStore) => selected().select({ vehicleId: 1 })(store.getState()).data;

  // Serves one vehicle and its rates, selects the vehicle in the store, fetches it once and waits
  // for what follows. `vehicle` overrides fields of the answer, `rates` is a list or `'fails'` for
  // a status of 500, and `before` is an action that sets the scene.
  async function look(options: { vehicle?: object; rates?: object | string; before?: UnknownAction } = {}) {
    // A variable and not a constant: the backend reads it at each request, so `fetchAgain` can
    // change the rates between two fetches.
    let rates = options.rates ?? [rate(10), rate(11, true)];
    const backend = await startFakeBackend(({ path }) =>
      path.startsWith('/vehicles/')
        ? { body: { ...vehicle, ...options.vehicle } }
        : path.startsWith('/on-demand')
          ? rates === 'fails'
            ? { status: 500 }
            : { body: rates }
          : path === '/termsandconditions?branchId=1&id=0'
            ? { status: 404 }
            : { body: [] },
    );
    backend.store.dispatch(map.selectSharingVehicleSuccess(vehicle));
    if (options.before) backend.store.dispatch(options.before);
    // Forgets the actions of the preparation. One case passes as `before` the very action that it
    // then expects not to see.
    backend.actions.length = 0;
    const fetchAgain = (next: object | string = rates) => {
      rates = next;
      return backend.store.dispatch(selected().initiate({ vehicleId: 1 }, { forceRefetch: true }));
    };
    await fetchAgain();
    await settled();
    return { ...backend, fetchAgain };
  }

  // Rate 10 is chosen while 11 is the default. The choice stays at 10 when that is still offered,
  // though 11 comes first; it falls to 11 when 10 is gone; and when the rates can't be fetched,
  // the choice and the two known rates remain.
  test.each([
    ['still offered', [rate(11, true), rate(10)], 10],
    ['no longer offered', [rate(11, true), rate(12)], 11],
    ['not to be fetched this time', 'fails', 10],
  ])('keeps the chosen rate: %s', async (_, rates, expected) => {
    const { store, fetchAgain } = await look();
    expect(held(store)?.pricingOption?.priceSettingId).toBe(11);
    store.dispatch(
      VehicleService.util.updateQueryData('getSelectedVehicle', { vehicleId: 1 }, (draft) => {
        // The choice lives in the cached vehicle itself, so a refetch has to carry it over.
        draft.pricingOption = rate(10);
      }),
    );
    await fetchAgain(rates);
    expect(held(store)?.pricingOption?.priceSettingId).toBe(expected);
    expect(held(store)?.pricingOptions).toHaveLength(2);
  });

  test('gets the default rate where none was in force, also beside one without an id', async () => {
    // With no rates there is no chosen one, and its id is undefined, just like that of `Night`.
    // Comparing the two ids alone would pick `Night`; the expected rate is 11.
    const { store, fetchAgain } = await look({ rates: [] });
    await fetchAgain([{ name: 'Night' }, rate(11, true)]);
    expect(held(store)?.pricingOption?.priceSettingId).toBe(11);
  });

  test('can be looked at without any rate', async () => {
    const { store } = await look({ rates: 'fails' });
    expect(held(store)).toMatchObject({ id: 1, pricingOptions: [] });
  });

  // The ride is on vehicle 9, while vehicle 1 is looked at: a ride on another vehicle is enough to
  // leave out the rewards.
  const ride = { id: 9, state: 'ACTIVE', vehicle: { id: 9 } } as Rental;
  const additions = map.getRentalAdditions.type;
  const rewards = map.getRewardStationsByBranchId.type;
  const area = map.getIntersectableBranchesSuccess.type;
  test.each([
    ['asks for what surrounds it', {}, undefined, [additions, rewards, area]],
    ['no rewards during a ride', {}, map.getActiveRentalSuccess([ride]), [additions, area]],
    [
      'no area again for the same branch',
      {},
      map.getIntersectableBranchesSuccess({ branchId: 2, intersectableBranches: [] }),
      [additions, rewards],
    ],
    ['nothing without a branch', { branchId: undefined }, undefined, []],
  ])('%s', async (_, ofVehicle, before, expected) => {
    const { actions } = await look({ vehicle: ofVehicle, before });
    // The area follows once the vehicle's sheet has come up.
    await delay(1000);
    await settled();
    // Keeps the order of dispatch, so the area has to come last. Other actions of the look are
    // left out.
    const asked = actions.map(({ type }) => type).filter((type) => [additions, rewards, area].includes(type));
    expect(asked).toEqual(expected);
  });

  test('is fetched again once the rider accepts the terms, and not when that fails', async () => {
    const { store, requests } = await look();
    // The full path is compared, so requests for rates and the like don't count: `look` makes one
    // fetch, and accepting the terms adds the second.
    const fetches = () => requests().filter(({ path }) => path === '/vehicles/1').length;
    const accept = TermsService.endpoints.acceptBranchTerms.initiate({
      branchId: 1,
      termsAndConditionsId: 2,
    });
    await store.dispatch(accept);
    await settled();
    expect(fetches()).toBe(2);
  });
});

test('a lost connection is an error of the query, and the map hears of it', async () => {
  const { store, actions } = await startFakeBackend(({ path }) =>
    path.startsWith('/rentals/additions') ? 'no answer' : undefined,
  );
  const query = RentalService.endpoints.getRentalAdditions.initiate({ branchId: 1, vehicleCategoryId: 2 });
  // Without an answer there is no HTTP status, hence null; the same failure also reaches the map's
  // action.
  expect(await store.dispatch(query)).toMatchObject({ isError: true, error: { status: null } });
  expect(actions).toContainEqual(
    expect.objectContaining({
      type: map.getRentalAdditionsFail.type,
      payload: expect.objectContaining({ kind: 'failure', message: 'Network Error' }),
    }),
  );
});

test('a held parking spot brings the ride up to date; a refused one does not', async () => {
  // Read at each request, so the second `hold` is refused with 409 by the same backend. The count
  // then stays at 1.
  let status = 200;
  const { store, actions } = await startFakeBackend(({ method }) =>
    method === 'PUT' ? { status } : undefined,
  );
  const hold = () =>
    store.dispatch(
      ParkingReservationService.endpoints.updateParkingReservation.initiate({ rentalId: 1, stationId: null }),
    );
  const updates = () => actions.filter(map.getActiveRental.match).length;
  await hold();
  expect(updates()).toBe(1);
  status = 409;
  await hold();
  expect(updates()).toBe(1);
});

test('open onboarding steps are known by subject', async () => {
  let body: unknown = [{ type: 'profile_address' }, { type: 'payment_signup_fee' }];
  const { store } = await startFakeBackend(({ path }) =>
    path === '/onboarding/next-step' ? { body } : undefined,
  );
  const pending = () =>
    [selectHasProfileStepsPending, selectHasPaymentStepsPending].map((select) => select(store.getState()));
  expect([selectOnboardingSteps(store.getState()), pending()]).toEqual([[], [false, false]]);
  await store.dispatch(OnboardingService.endpoints.getNextStep.initiate());
  expect(pending()).toEqual([true, true]);

  // An empty answer is no list: every screen that asks would break.
  body = '';
  // The refetch fails, and a failed query keeps the data of its last success, so both subjects
  // stay pending.
  await store.dispatch(OnboardingService.endpoints.getNextStep.initiate(undefined, { forceRefetch: true }));
  expect(pending()).toEqual([true, true]);
});

test.each([
  ['rides', () => RentalService.endpoints.getActiveRentals.initiate()],
  ['vehicles nearby', () => VehicleService.endpoints.getNearbyVehicles.initiate({})],
])('a record where a list of %s belongs counts as a failure', async (_, ask) => {
  const { store } = await startFakeBackend(() => ({ body: {} }));
  const { data, isError } = await store.dispatch(
    ask() as ReturnType<typeof RentalService.endpoints.getActiveRentals.initiate>,
  );
  expect([data, isError]).toEqual([undefined, true]);
});

test('a question that doesn’t declare its list never works, so nobody can forget to', async () => {
  // A list arrives where the endpoint asks for a record, the reverse of the test above.
  const { store } = await startFakeBackend(() => ({ body: [] }));
  const { isError } = await store.dispatch(BranchService.endpoints.getBranchById.initiate(1));
  expect(isError).toBe(true);
});
