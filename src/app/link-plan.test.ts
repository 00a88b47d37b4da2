import { Env } from '#/foundation/device/env';
import { planLink } from './link-plan';

const home = Env.DEEP_LINK_URL;
const rider = { isAuthorized: true, paymentState: 'SOURCE_ADDED' };
const newRider = { isAuthorized: true, paymentState: 'NONE' };
const visitor = { isAuthorized: false };

test.each([
  // Columns: link, who, outcome, matched path, route, linked vehicle
  ['wallet', rider, 'routed', 'wallet', 'Payment'],
  [`${home}wallet`, rider, 'routed', 'wallet', 'Payment'],
  ['/walletTopUp', rider, 'routed', 'wallet', 'Payment'],
  ['wallet', visitor, 'login_required', 'wallet', 'LoginOptions'],
  ['login', visitor, 'routed', 'login', 'LoginOptions'],
  ['packages?code=A', rider, 'routed', 'packages', 'Balance'],
  ['vehicle/AB12', rider, 'routed', 'map', 'Map', { vehicleCode: 'AB12' }],
  ['vehicle/AB12', visitor, 'login_required', 'map', 'LoginOptions'],
  ['vehicle/AB%2012#x', rider, 'routed', 'map', 'Map', { vehicleCode: 'AB 12' }],
  ['vehicle/%E0%A4%A', rider, 'routed', 'map', 'Map'],
  ['map?vehicleId=42', rider, 'routed', 'map', 'Map', { vehicleId: 42 }],
  ['map?vehicleId=07', rider, 'routed', 'map', 'Map'],
  ['map?vehicleId=0', rider, 'routed', 'map', 'Map'],
  ['bookings?vehicleId=42', rider, 'routed', 'bookings', 'Bookings'],
  ['addPayment?success=true', newRider, 'payment_return', 'addPayment', 'SignUpProcessed'],
  ['addPayment?success=true', rider, 'routed', 'addPayment', 'Payment'],
  ['addPayment?success=true', visitor, 'login_required', 'addPayment', 'LoginOptions'],
  ['promotions?back=https://a.example/x', rider, 'routed', 'promotions', 'Promotions'],
  [`https://elsewhere.example/?to=${home}wallet`, rider, 'unknown_path', 'unknown', 'Map'],
  ['nowhere', rider, 'unknown_path', 'unknown', 'Map'],
  ['https://elsewhere.example/wallet', rider, 'unknown_path', 'unknown', 'Map'],
])('%s', (link, who, ...expected) => {
  const { outcome, path, route, vehicle } = planLink(link, who);
  expect([outcome, path, route, ...(vehicle ? [vehicle] : [])]).toEqual(expected);
});

test.each([
  ['tutorial?customTutorialSlides=x&customFunction=x', {}],
  ['map?bookingBranchId=x&appMode=CUSTOM_LOCATION&searchLocation=1&ref=poster', { ref: 'poster' }],
  ['updateBusinessRequest?groupId=4&requestId=1e9&state=ACCEPTED', { groupId: '4', state: 'ACCEPTED' }],
])('of "%s" the screen gets what it knows', (link, expected) => {
  const { deeplinkPath: _, ...parameters } = planLink(link, rider).routeParameters ?? {};
  expect(parameters).toEqual(expected);
});

test('screens get the parameters of the link as they stand, the last of a name', () => {
  const { routeParameters } = planLink('wallet?openBusiness=a&pending&openBusiness=b%20c&success=', rider);
  expect(routeParameters).toEqual({
    openBusiness: 'b%20c',
    pending: true,
    success: true,
    deeplinkPath: 'wallet',
  });
  expect(planLink('vehicle/AB12?initialRoute', rider).routeParameters).toEqual({
    vehicleCode: 'AB12',
    initialRoute: true,
    deeplinkPath: 'map',
  });
  expect(planLink('nowhere?a=1', rider).routeParameters).toEqual({ deeplinkPath: 'map' });
});
