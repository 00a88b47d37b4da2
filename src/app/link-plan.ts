import { Env } from '#/foundation/env';
import type { RouteName } from '#/foundation/navigation';
import { APP_SCHEME_URL } from '#/payment/adding/open-sheet';

export type LinkParameters = Record<string, string | true>;
export type LinkedVehicle = { vehicleCode: string } | { vehicleId: number };

/** Searched in this order; a row takes every link whose path begins with its own. */
const rows: { path: string; route: RouteName; isPublic?: boolean }[] = [
  { path: 'wallet', route: 'Payment' },
  { path: 'promotions', route: 'Promotions' },
  { path: 'bookings', route: 'Bookings' },
  { path: 'profile', route: 'EditProfile' },
  { path: 'login', route: 'LoginOptions', isPublic: true },
  { path: 'map', route: 'Map' },
  { path: 'tutorial', route: 'Tutorial' },
  { path: 'joinBusiness', route: 'BusinessCode' },
  { path: 'leaveBusiness', route: 'Payment' },
  { path: 'updateBusinessRequest', route: 'Payment' },
  { path: 'addPayment', route: 'Payment' },
  { path: 'buyPackage', route: 'Payment' },
  { path: 'packages', route: 'Balance' },
  { path: 'subscriptions', route: 'Subscriptions' },
  { path: 'referral', route: 'Referral' },
  { path: 'buyRidePass', route: 'RidePasses' },
];

export interface LinkPlan {
  outcome: 'payment_return' | 'login_required' | 'routed' | 'unknown_path';
  /** The row that took the link, by its path. */
  path: string;
  parameters: LinkParameters;
  route: RouteName;
  routeParameters?: LinkParameters;
  vehicle?: LinkedVehicle;
}

/** What a link means for this rider. It may be relative to the app's own address. */
export function planLink(link: string, rider: { isAuthorized: boolean; paymentState?: string }): LinkPlan {
  const { path, parameters } = readLink(link);
  const row = rows.find((one) => path.startsWith(one.path));
  if (row && !row.isPublic && !rider.isAuthorized) {
    return { outcome: 'login_required', path: row.path, parameters, route: 'LoginOptions' };
  }
  // A payment provider's page has led back here, and the backend hasn't heard of the payment yet.
  if (path === 'addPayment' && rider.paymentState !== 'SOURCE_ADDED') {
    const route = 'SignUpProcessed';
    return { outcome: 'payment_return', path, parameters, route, routeParameters: parameters };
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
    routeParameters: parameters,
    vehicle: getVehicleDeepLink(path, parameters),
  };
}

function readLink(link: string) {
  const home = Env.DEEP_LINK_URL;
  const relative = link.startsWith(APP_SCHEME_URL) ? link.slice(APP_SCHEME_URL.length) : link;
  const whole = relative.includes('://') ? relative : home + relative.replace(/^\/+/, '');
  const own = whole.includes(home) ? whole.slice(whole.indexOf(home) + home.length) : '';
  // "vehicle/AB12?x=1" is short for "map?vehicleCode=AB12&x=1".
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
