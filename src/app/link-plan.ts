import { Env } from '#/foundation/device/env';
import type { RouteName } from '#/foundation/navigation';
import { APP_SCHEME_URL } from '#/payment/adding/open-sheet';

export type LinkParameters = Record<string, string | true>;
export type LinkedVehicle = { vehicleCode: string } | { vehicleId: number };

const id = /^\d{1,15}$/;
const anyText = /^[^<>]{1,200}$/;
/**
 * Parameters that screens may get from a link, each with the form of its value. Anybody can write a link, so
 * everything else is dropped.
 */
const values = {
  appMode: /^(STATION_BASED|FREE_FLOATING)$/,
  bookingBranchId: id,
  code: anyText,
  groupId: id,
  openBusiness: anyText,
  pending: anyText,
  ref: anyText,
  requestId: id,
  rideType: anyText,
  state: anyText,
  success: anyText,
  vehicleCode: anyText,
  vehicleId: id,
};
type Parameter = keyof typeof values;

interface Row {
  path: string;
  route: RouteName;
  isPublic?: boolean;
  /** Parameters of the link that the screen reads. */
  takes?: Parameter[];
}

const purchase: Parameter[] = ['success', 'pending'];

/**
 * What links lead to. The rows are searched in this order, and each takes every link whose path begins with
 * its own.
 */
const rows: Row[] = [
  { path: 'wallet', route: 'Payment', takes: [...purchase, 'openBusiness'] },
  { path: 'promotions', route: 'Promotions', takes: ['code', 'ref'] },
  { path: 'bookings', route: 'Bookings', takes: ['rideType'] },
  { path: 'profile', route: 'EditProfile' },
  { path: 'login', route: 'LoginOptions', isPublic: true },
  { path: 'map', route: 'Map', takes: ['vehicleCode', 'vehicleId', 'bookingBranchId', 'appMode', 'ref'] },
  { path: 'tutorial', route: 'Tutorial' },
  { path: 'joinBusiness', route: 'BusinessCode', takes: ['code'] },
  { path: 'leaveBusiness', route: 'Payment', takes: ['code'] },
  { path: 'updateBusinessRequest', route: 'Payment', takes: ['groupId', 'requestId', 'state'] },
  { path: 'addPayment', route: 'Payment', takes: purchase },
  { path: 'buyPackage', route: 'Payment', takes: purchase },
  { path: 'packages', route: 'Balance', takes: ['code'] },
  { path: 'subscriptions', route: 'Subscriptions', takes: ['code'] },
  { path: 'referral', route: 'Referral', takes: ['code'] },
  { path: 'buyRidePass', route: 'RidePasses', takes: purchase },
];

/** Parameters that the app adds by itself: the path, and whether the link opened the app. */
const ownParameters = ['deeplinkPath', 'initialRoute'];

const pick = (parameters: LinkParameters, { takes = [] }: Row): LinkParameters =>
  Object.fromEntries(
    Object.entries(parameters).filter(
      ([name, value]) =>
        ownParameters.includes(name) ||
        takes.some((taken) => taken === name && (value === true || values[taken].test(value))),
    ),
  );

export interface LinkPlan {
  outcome: 'payment_return' | 'login_required' | 'routed' | 'unknown_path';
  /** Path of the row that took the link. */
  path: string;
  parameters: LinkParameters;
  route: RouteName;
  routeParameters?: LinkParameters;
  vehicle?: LinkedVehicle;
}

/** Finds out what a link means for this rider. It may be relative to the app's own address. */
export function planLink(link: string, rider: { isAuthorized: boolean; paymentState?: string }): LinkPlan {
  const { path, parameters } = readLink(link);
  const row = rows.find((one) => path.startsWith(one.path));
  if (row && !row.isPublic && !rider.isAuthorized) {
    return { outcome: 'login_required', path: row.path, parameters, route: 'LoginOptions' };
  }
  // The page of a payment provider has led back here before the backend has heard of the payment.
  if (row && path === 'addPayment' && rider.paymentState !== 'SOURCE_ADDED') {
    const route = 'SignUpProcessed';
    return { outcome: 'payment_return', path, parameters, route, routeParameters: pick(parameters, row) };
  }
  if (!row) {
    const routeParameters = { deeplinkPath: 'map' };
    return { outcome: 'unknown_path', path: 'unknown', parameters, route: 'Map', routeParameters };
  }
  return {
    outcome: 'routed',
    path: row.path,
    parameters,
    route: row.route,
    routeParameters: pick(parameters, row),
    vehicle: getVehicleDeepLink(path, parameters),
  };
}

function readLink(link: string) {
  const home = Env.DEEP_LINK_URL;
  const relative = link.startsWith(APP_SCHEME_URL) ? link.slice(APP_SCHEME_URL.length) : link;
  const whole = /^[^?#]*:\/\//.test(relative) ? relative : home + relative.replace(/^\/+/, '');
  const own = whole.startsWith(home) ? whole.slice(home.length) : '';
  // A link to a vehicle is short for one to the map: "vehicle/AB12?x=1" for "map?vehicleCode=AB12&x=1".
  const [, vehicleCode, rest] = /^vehicle\/([^?]*)\??(.*)$/.exec(own) ?? [];
  const short = vehicleCode === undefined ? own : `map?vehicleCode=${vehicleCode}&${rest}`;
  const [path, query = ''] = short.split('?');
  const parameters: LinkParameters = {};
  for (const [name, value] of query.split('&').map((piece) => piece.split('='))) {
    if (name) parameters[name] = value || true;
  }
  return { path, parameters: { ...parameters, deeplinkPath: path } };
}

/** The vehicle that a link to the map names; its code comes as it stands on the vehicle. */
export function getVehicleDeepLink(
  path: string,
  { vehicleCode, vehicleId }: LinkParameters,
): LinkedVehicle | undefined {
  if (!path.startsWith('map')) return undefined;
  if (typeof vehicleCode === 'string') {
    const code = decode(vehicleCode.split(/[#/]/)[0]);
    return code ? { vehicleCode: code } : undefined;
  }
  const isNumber = typeof vehicleId === 'string' && /^[1-9]\d*$/.test(vehicleId);
  return isNumber ? { vehicleId: Number(vehicleId) } : undefined;
}

function decode(text: string) {
  try {
    return decodeURIComponent(text);
  } catch {
    return '';
  }
}
