import { type Sent, startFakeBackend } from '#tests/backend';
import * as api from '.';

/** Requests as the operator sees them, whatever the functions are made of. */
const signed = { timestamp: 17, signature: 'ab' };
const id = 7;

const onTheWire: [name: string, call: () => Promise<unknown>, request: string, body?: unknown][] = [
  [
    'signInAuthApi',
    () => api.signInAuthApi({ email: 'a@b.c', password: 'p' }),
    'POST /sign-in-email',
    { email: 'a@b.c', password: 'p' },
  ],
  [
    'signInWithPhoneApi',
    () => api.signInWithPhoneApi({ phoneNumber: '+43', code: '1' }),
    'POST /sign-in-phone-number',
    { phoneNumber: '+43', code: '1' },
  ],
  [
    'signInWithEmailOTPApi',
    () => api.signInWithEmailOTPApi({ email: 'a@b.c', code: '1' }),
    'POST /sign-in-email-code',
    { email: 'a@b.c', code: '1' },
  ],
  [
    'loginSocialApi',
    () => api.loginSocialApi({ token: 't', socialLoginType: 'APPLE' }),
    'POST /social-login',
    { token: 't', socialLoginType: 'APPLE' },
  ],

  [
    'getAllVehiclesApi',
    () =>
      api.getAllVehiclesApi({
        lat: 48.2,
        lng: 16.37,
        rad: 500,
        excludeStationedVehicles: true,
        categoryId: [1, 2],
        minStateOfCharge: undefined,
      }),
    'GET /vehicles?lat=48.2&lng=16.37&rad=500&excludeStationedVehicles=true&categoryId=1&categoryId=2',
  ],
  ['getVehicleByIdApi', () => api.getVehicleByIdApi({ vehicleId: id }), 'GET /vehicles/7'],
  [
    'getVehicleByCode',
    () => api.getVehicleByCode({ vehicleCode: 'A/B 1?x' }),
    'GET /vehicles/code/A%2FB%201%3Fx',
  ],
  ['locateVehicleApi', () => api.locateVehicleApi({ vehicleId: id }), 'POST /vehicles/7/locate', {}],
  [
    'generateBluetoothToken',
    () => api.generateBluetoothToken({ vehicleId: id, payloadData: { parameters: {} } }),
    'POST /vehicles/7/bluetooth/generate-tokens',
    { parameters: {} },
  ],
  [
    'reportDamageApi',
    () => api.reportDamageApi({ vehicleId: id, part: 'door' }),
    'POST /vehicles/7/damages',
    { vehicleId: 7, part: 'door' },
  ],
  ['getVehicleDamagesApi', () => api.getVehicleDamagesApi({ vehicleId: id }), 'GET /vehicles/7/damages'],
  ['getRentalDamagesApi', () => api.getRentalDamagesApi({ rentalId: id }), 'GET /rentals/7/damages'],
  ['vehiclesCategoriesApi', () => api.vehiclesCategoriesApi(), 'GET /vehicles/categories'],
  [
    'vehiclesCategoriesApi',
    () => api.vehiclesCategoriesApi({ branchId: 3 }),
    'GET /vehicles/categories?branchId=3',
  ],
  [
    'getPricingOptionsApi',
    () => api.getPricingOptionsApi({ vehicleId: id }),
    'GET /on-demand-pricing-options?vehicleId=7',
  ],
  [
    'getPricingDetailsApi',
    () => api.getPricingDetailsApi({ vehicleId: id }),
    'GET /pricing-details?vehicleId=7',
  ],

  [
    'createReservationApi',
    () => api.createReservationApi({ startRentalState: 'ACTIVE', vehicleId: id }),
    'POST /rentals',
    { startRentalState: 'ACTIVE', vehicleId: 7 },
  ],
  ['cancelReservationApi', () => api.cancelReservationApi(42), 'DELETE /rentals/42'],
  [
    'rentalOperationApi',
    () => api.rentalOperationApi({ rentalId: id, state: 'PARK', communicationChannel: 'BLE' }),
    'POST /rentals/7/operation',
    { operationType: 'PARK', communicationChannel: 'BLE' },
  ],
  [
    'updateRentalApi',
    () => api.updateRentalApi({ rentalId: id, additions: ['INSURANCE'] }),
    'PATCH /rentals/7',
    { additions: ['INSURANCE'] },
  ],
  ['getRentalByIdApi', () => api.getRentalByIdApi({ rentalId: id }), 'GET /rentals/7'],
  ['endRentalHistoryApi', () => api.endRentalHistoryApi({ rentalId: id }), 'GET /rentals/7'],
  ['getActiveRentalApi', () => api.getActiveRentalApi(), 'GET /rentals?state=ACTIVE&state=RESERVATION'],
  [
    'getRentalsApi',
    () => api.getRentalsApi({ page: 2, size: 5, state: ['ENDED', 'ENDED_NO_MOVEMENT'] }),
    'GET /rentals?page=2&size=5&state=ENDED&state=ENDED_NO_MOVEMENT',
  ],
  [
    'getRentalRequirementsApi',
    () => api.getRentalRequirementsApi({ branchId: 1, vehicleCategoryId: 2 }),
    'GET /rentals/requirements?branchId=1&vehicleCategoryId=2',
  ],
  [
    'endRentalRequirementsApi',
    () => api.endRentalRequirementsApi({ rentalId: id }),
    'POST /rentals/7/check/end',
    {},
  ],
  ['getRentalAdditionsApi', () => api.getRentalAdditionsApi(), 'GET /rentals/additions'],
  [
    'buyReservationTimeApi',
    () => api.buyReservationTimeApi({ rentalId: id, time: 15 }),
    'POST /rentals/7/buy-reservation?minutes=15',
    {},
  ],
  [
    'postRentalFilesApi',
    () => api.postRentalFilesApi({ rentalId: id, fileIds: [1, 2, 3, 4] }),
    'POST /rentals/7/files',
    [1, 2, 3, 4],
  ],
  [
    'submitFeedbackApi',
    () => api.submitFeedbackApi({ rentalId: id, rating: null, ratingDescription: 'ok' }),
    'POST /rentals/7/feedback',
    { rating: null, ratingDescription: 'ok' },
  ],

  ['getBranchApi', () => api.getBranchApi(), 'GET /branches'],
  ['getBranchResolverApi', () => api.getBranchResolverApi(), 'GET /branches/resolve'],
  ['getIntersectableBranchesApi', () => api.getIntersectableBranchesApi(id), 'GET /branches/7/intersectable'],
  [
    'getPromotionBranchApi',
    () => api.getPromotionBranchApi({ promotionBranchId: 2 }),
    'GET /promotions?branchId=2',
  ],
  [
    'getRewardStationsByBranchIdApi',
    () => api.getRewardStationsByBranchIdApi({ branchId: 2 }),
    'GET /stations?branchId=2',
  ],

  ['bookingVehicleApi', () => api.bookingVehicleApi({ branchId: 2 }), 'POST /bookings', { branchId: 2 }],
  [
    'editBookingApi',
    () => api.editBookingApi({ bookingId: id, params: { additions: [] } }),
    'PATCH /bookings/7',
    { additions: [] },
  ],
  ['getBookingByIdApi', () => api.getBookingByIdApi(id), 'GET /bookings/7'],
  ['pickUpVehicleApi', () => api.pickUpVehicleApi({ bookingId: id }), 'POST /bookings/7', {}],
  ['checkInVehicleApi', () => api.checkInVehicleApi({ bookingId: id }), 'POST /bookings/7/check-in', {}],
  ['cancelBookingApi', () => api.cancelBookingApi({ bookingId: id }), 'DELETE /bookings/7'],
  ['getActiveBookingVehicleApi', () => api.getActiveBookingVehicleApi(), 'GET /bookings?active'],
  ['getApprovedBookingVehicleApi', () => api.getApprovedBookingVehicleApi(), 'GET /bookings/?view=UPCOMING'],
  [
    'getCanceledBookingVehicleApi',
    () => api.getCanceledBookingVehicleApi({ page: 0 }),
    'GET /bookings/?page=0&size=10&state=CANCELED&state=EXPIRED',
  ],
  ['getBookingsViewByState', () => api.getBookingsViewByState('ACTIVE'), 'GET /bookings?view=ACTIVE'],
  [
    'getAvailableStationsApi',
    () => api.getAvailableStationsApi({ startTime: 's', 'vehicleAttributes[ANY]': '1,3' }),
    'GET /bookings/available-stations?startTime=s&vehicleAttributes%5BANY%5D=1%2C3',
  ],
  [
    'getAvailableCategoriesApi',
    () => api.getAvailableCategoriesApi({ branchId: 2 }),
    'GET /bookings/available-categories?branchId=2',
  ],
  [
    'getBookingAvailabilityApi',
    () => api.getBookingAvailabilityApi({ branchId: 2, excludeBookingId: undefined }),
    'GET /bookings/availability?branchId=2',
  ],
  [
    'bookableVehicleCategoriesApi',
    () => api.bookableVehicleCategoriesApi({ branchId: 2 }),
    'GET /bookings/bookable-categories?branchId=2',
  ],
  [
    'bookingPriceCalculatorApi',
    () => api.bookingPriceCalculatorApi({ branchId: 2, additions: [] }),
    'GET /booking-price-calculator?branchId=2',
  ],
  [
    'estimateProlongation',
    () => api.estimateProlongation(12, '2024-05-01T10:00:00Z'),
    'GET /bookings/12/estimate-extension?endTime=2024-05-01T10%3A00%3A00Z',
  ],

  ['getDockingStationsApi', () => api.getDockingStationsApi(), 'GET /physical-stations'],
  ['getDockingStationByIdApi', () => api.getDockingStationByIdApi(id), 'GET /physical-stations/7'],
  [
    'getDockingStationsVehicleStatusApi',
    () => api.getDockingStationsVehicleStatusApi(id),
    'GET /physical-stations/vehicles/7',
  ],
  [
    'getSmartStationCategoriesApi',
    () => api.getSmartStationCategoriesApi(),
    'GET /smart-stations/categories',
  ],
  [
    'getPointsOfInterestApi',
    () => api.getPointsOfInterestApi({ lat: 1, size: 100 }),
    'GET /smart-stations/pois?app=true&enabled=true&category.enabled=true&lat=1&size=100',
  ],
  [
    'getOCPIStationsApi',
    () => api.getOCPIStationsApi({ lat: 48.2, rad: 2000 }),
    'GET /smart-stations/stations?stationType=OCPI&rad=2000&size=200&lat=48.2',
  ],
  [
    'getOCPIStationByIdApi',
    () => api.getOCPIStationByIdApi({ id: 'x/1' }),
    'GET /smart-stations/stations/x%2F1',
  ],
  ['getActiveRadarApi', () => api.getActiveRadarApi(), 'GET /radars'],
  ['postRadarDataApi', () => api.postRadarDataApi({ radius: 500 }), 'POST /radars', { radius: 500 }],
  ['patchRadarDataApi', () => api.patchRadarDataApi({ id, radius: 500 }), 'PATCH /radars/7', { radius: 500 }],
  ['deleteRadarApi', () => api.deleteRadarApi({ id }), 'DELETE /radars/7'],

  ['getCustomerApi', () => api.getCustomerApi(), 'GET /customers'],
  ['editCustomerApi', () => api.editCustomerApi({ city: 'Graz' }), 'PATCH /customers', { city: 'Graz' }],
  ['requestDeletionApi', () => api.requestDeletionApi(), 'POST /customers/request-deletion', {}],
  [
    'signUpCustomerApi',
    () => api.signUpCustomerApi({ data: { email: 'a@b.c', acceptPrivacyPolicy: false }, ...signed }),
    'POST /customers?timestamp=17&signature=ab',
    { email: 'a@b.c', acceptPrivacyPolicy: true },
  ],
  [
    'forgotUserPasswordApi',
    () => api.forgotUserPasswordApi({ data: { email: 'a+b/c@d.e' }, ...signed }),
    'POST /customers/reset/a%2Bb%2Fc%40d.e?timestamp=17&signature=ab',
    {},
  ],
  [
    'createSignInWithPhoneApi',
    () => api.createSignInWithPhoneApi({ data: { phoneNumber: '1' }, ...signed }),
    'POST /customers/create-or-sign-in-with-phone-number?timestamp=17&signature=ab',
    { phoneNumber: '1', acceptPrivacyPolicy: true },
  ],
  [
    'createSignInWithEmailOTPApi',
    () => api.createSignInWithEmailOTPApi({ data: { email: 'e' }, ...signed }),
    'POST /customers/create-or-sign-in-with-email-code?timestamp=17&signature=ab',
    { email: 'e', acceptPrivacyPolicy: true },
  ],
  [
    'createSignInWithEmailOTPApi',
    () => api.createSignInWithEmailOTPApi({ data: { tncAccepted: true }, ...signed }),
    'POST /customers/create-or-sign-in-with-email-code?timestamp=17&signature=ab',
    { tncAccepted: true },
  ],
  [
    'signUpSocialApi',
    () => api.signUpSocialApi({ token: 't', socialLoginType: 'GOOGLE' }),
    'POST /customers/social-sign-up',
    { token: 't', socialLoginType: 'GOOGLE', acceptPrivacyPolicy: true },
  ],
  [
    'resendVerificationEmailApi',
    () => api.resendVerificationEmailApi({ email: 'a@b.c', ...signed }),
    'POST /customers/verify-email/resend/a%40b.c?timestamp=17&signature=ab',
    {},
  ],
  ['getWebAuthenticationData', () => api.getWebAuthenticationData(), 'GET /customers/signed'],
  [
    'newUserEventApi',
    () => api.newUserEventApi({ type: 'APP_START' }),
    'POST /userevents?type=APP_START',
    {},
  ],
  [
    'getTermsAndConditionsApi',
    () => api.getTermsAndConditionsApi({ branchId: 2 }),
    'GET /termsandconditions?branchId=2',
  ],
  [
    'getTermsAndConditionsByVehicleApi',
    () => api.getTermsAndConditionsByVehicleApi({ vehicleId: 7 }),
    'GET /termsandconditions?vehicleId=7',
  ],
  [
    'getTermsAndConditionsByVehicleCode',
    () => api.getTermsAndConditionsByVehicleCode({ vehicleCode: 'A&B' }),
    'GET /termsandconditions?vehicleCode=A%26B',
  ],
  ['getLocalisationApi', () => api.getLocalisationApi('de-AT'), 'GET /resources/messages?locale=de-AT'],
  ['getTutorialsApi', () => api.getTutorialsApi(), 'GET /tutorials'],
  [
    'initializeVerificationApi',
    () => api.initializeVerificationApi({ data: {} }),
    'POST /verification/init',
    { data: {} },
  ],
  [
    'postOneSignalTokenApi',
    () => api.postOneSignalTokenApi({ deviceId: 'd' }),
    'POST /onesignal/session',
    { deviceId: 'd' },
  ],

  ['getBusinessAccountsApi', () => api.getBusinessAccountsApi(), 'GET /groups-management'],
  [
    'createBusinessAccountApi',
    () => api.createBusinessAccountApi({ email: 'a@b.c' }),
    'POST /groups-management',
    { email: 'a@b.c' },
  ],
  ['deleteBusinessAccountApi', () => api.deleteBusinessAccountApi({ id }), 'DELETE /groups-management/7'],
  [
    'getBusinessGroupRequestsApi',
    () => api.getBusinessGroupRequestsApi({ id }),
    'GET /groups-management/7/requests',
  ],
  [
    'updateBusinessRequestStateApi',
    () => api.updateBusinessRequestStateApi({ groupId: 7, requestId: 8, state: 'APPROVED' }),
    'PATCH /groups-management/7/requests/8',
    { state: 'APPROVED' },
  ],
  ['getBusinessMembershipsApi', () => api.getBusinessMembershipsApi(), 'GET /groups'],
  ['getBusinessRequestsApi', () => api.getBusinessRequestsApi(), 'GET /groups/requests'],
  [
    'joinBusinessApi',
    () => api.joinBusinessApi({ code: '../customers/request-deletion?' }),
    'POST /groups/..%2Fcustomers%2Frequest-deletion%3F/join',
    {},
  ],
  ['leaveBusinessApi', () => api.leaveBusinessApi({ code: '..' }), 'POST /groups/%252E%252E/leave', {}],

  ['getCreditCardsApi', () => api.getCreditCardsApi(), 'GET /payment'],
  [
    'setPaymentDefaultApi',
    () => api.setPaymentDefaultApi({ sourceId: 's' }),
    'PUT /payment',
    { sourceId: 's' },
  ],
  [
    'deletePaymentSourceApi',
    () => api.deletePaymentSourceApi({ sourceId: 's' }),
    'DELETE /payment',
    { sourceId: 's' },
  ],
  ['getPaymentKeyApi', () => api.getPaymentKeyApi(), 'GET /payment/cc'],
  ['addCreditCardApi', () => api.addCreditCardApi({ token: 't' }), 'POST /payment/cc', { token: 't' }],
  ['postApcoPaymentApi', () => api.postApcoPaymentApi(), 'POST /payment/cc', {}],
  [
    'addApplePayApi',
    () => api.addApplePayApi({ token: 't', userGroupId: 15 }),
    'POST /payment/applepay?userGroupId=15',
    { token: 't', userGroupId: 15 },
  ],
  ['getPaypalApi', () => api.getPaypalApi({ userGroupId: 0 }), 'POST /payment/paypal', {}],
  ['getCreditCardsApi', () => api.getCreditCardsApi({ userGroupId: 15 }), 'GET /payment?userGroupId=15'],
  ['getPaymentKeyApi', () => api.getPaymentKeyApi({ userGroupId: 15 }), 'GET /payment/cc?userGroupId=15'],
  [
    'addCreditCardApi',
    () => api.addCreditCardApi({ token: 't', userGroupId: 15 }),
    'POST /payment/cc?userGroupId=15',
    { token: 't' },
  ],
  [
    'deletePaymentSourceApi',
    () => api.deletePaymentSourceApi({ sourceId: 's', userGroupId: 15 }),
    'DELETE /payment?userGroupId=15',
    { sourceId: 's' },
  ],
  [
    'setPaymentDefaultApi',
    () => api.setPaymentDefaultApi({ sourceId: 's', userGroupId: 15 }),
    'PUT /payment?userGroupId=15',
    { sourceId: 's' },
  ],
  ['requestUnpaidInvoicesApi', () => api.requestUnpaidInvoicesApi(), 'GET /invoices?unpaid=true'],
  ['payInvoicesApi', () => api.payInvoicesApi(), 'POST /invoices/retry', {}],
  ['getInvoiceDownloadUrlApi', () => api.getInvoiceDownloadUrlApi(id), 'GET /invoices/7/download'],
  ['getBranchBalanceApi', () => api.getBranchBalanceApi({ branchId: 2 }), 'GET /balances?branchId=2'],
  [
    'getBalanceHistoryApi',
    () =>
      api.getBalanceHistoryApi({
        balanceId: 4,
        query: { page: 0, sort: 'createdAt,DESC', type: ['SIGNUP', 'PACKAGE'] },
      }),
    'GET /balances/4/history?page=0&sort=createdAt%2CDESC&type=SIGNUP&type=PACKAGE',
  ],

  [
    'getPackagesApi',
    () => api.getPackagesApi({ packagesBranchId: 2 }),
    'GET /packages?branchId=2&hasValue=true',
  ],
  [
    'getRidePassesApi',
    () => api.getRidePassesApi({ branchId: 2 }),
    'GET /packages?branchId=2&hasValue=false',
  ],
  [
    'buyPackageApi',
    () => api.buyPackageApi({ packageCode: 'c' }),
    'POST /packages/buy',
    { packageCode: 'c' },
  ],
  [
    'postAsyncPaymentApi',
    () => api.postAsyncPaymentApi({ packageCode: 'c' }),
    'POST /packages/buy?push',
    { packageCode: 'c' },
  ],
  [
    'getVouchers',
    () => api.getVouchers({ page: 0, promotionBranchId: 2 }),
    'GET /vouchers?branchId=2&page=0&size=30&active',
  ],
  [
    'redeemVoucher',
    () => api.redeemVoucher({ voucherCode: '10% off', promotionBranchId: 2 }),
    'POST /vouchers/redeem?branch=2&code=10%25%20off',
    {},
  ],
  ['getConstraintVouchersApi', () => api.getConstraintVouchersApi(), 'GET /vouchers?constraint'],
];

let backend: Awaited<ReturnType<typeof startFakeBackend>>;
beforeAll(async () => {
  backend = await startFakeBackend();
});

const sentBy = async (call: () => Promise<unknown>): Promise<Sent> => {
  const before = backend.requests().length;
  await call();
  const sent = backend.requests().slice(before);
  expect(sent).toHaveLength(1);
  return sent[0]!;
};

for (const [name, call, request, body] of onTheWire) {
  test(`${name}: ${request}`, async () => {
    const sent = await sentBy(call);
    expect(`${sent.method} ${sent.path}`).toBe(request);
    expect(sent.body && JSON.parse(sent.body)).toEqual(body ?? '');
  });
}

test('the settings request names no branch and every key', async () => {
  const { path } = await sentBy(() => api.getAppSettingsByKeyApi());
  expect(path).toMatch(/^\/settings\?branchIds=&keys=minimumRequiredAppVersion,support\.methods,/);
  expect(path.split(',')).toHaveLength(54);
});

test('a card goes to its provider with nothing of the rider or the operator', async () => {
  const card = { url: 'https://cards.example/tokens', cardInfo: { number: '4242' }, publicKey: 'pk_1' };
  const { service, path, headers, body } = await sentBy(() => api.createTokenWithCheckoutCard(card));
  expect([service, path, body]).toEqual(['outside', 'https://cards.example/tokens', '{"number":"4242"}']);
  expect(headers.authorization).toBe('pk_1');
  expect(headers).not.toHaveProperty('app-version');
});
