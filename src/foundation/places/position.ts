import { openLink } from '#/platform/links';
import { type DevicePosition, getCurrentPosition, type PositionOptions } from '#/platform/location';
import { checkPermission, requestPermission } from '#/platform/permissions';
import {
  checkLocationPermissionMap,
  getDirection,
  getDirectionFail,
  getDirectionReset,
  type RouteProfile,
  setDirectionLoading,
} from '../actions/map';
import { PROFILE_FOOT_WALKING } from '../constants';
import type { GeoPoint } from '../records';
import { dispatch, getState } from '../store';
import { strings } from '../texts/translations';

const PRECISE: PositionOptions = { enableHighAccuracy: true, timeout: 20_000, maximumAge: 1000 };

export const getPosition = (options: PositionOptions = PRECISE) => getCurrentPosition(options);

/** Whether the app may read the position. Never asks the rider; the map remembers the answer. */
export async function checkLocationPermission(): Promise<boolean> {
  const isGranted = (await checkPermission('location')) === 'granted';
  dispatch(checkLocationPermissionMap(isGranted));
  return isGranted;
}

let question: Promise<unknown> = Promise.resolve();

/** Asks the rider for the position where the phone still allows that. */
export function askForLocation() {
  const asked = requestPermission('location', {
    title: strings('Map.locationPermissionTitle'),
    message: strings('Map.locationPermissionMessage'),
    buttonNeutral: strings('Map.askMeLater'),
    buttonNegative: strings('Map.cancel'),
    buttonPositive: strings('Map.ok'),
  }).then(checkLocationPermission);
  question = asked.catch(() => {});
  return asked;
}
/**
 * Resolves when the rider has answered the question for the position: nobody should be told what they refused
 * while they still read it.
 */
export const locationAnswered = () => question;

/** The rider's position, latitude first. Two nulls when it can't be had. */
export async function getCoordinates(): Promise<[latitude: number, longitude: number] | [null, null]> {
  try {
    if (!(await checkLocationPermission())) return [null, null];
    const { latitude, longitude } = await getPosition();
    return [latitude, longitude];
  } catch {
    return [null, null];
  }
}

interface DirectionOptions {
  customPosition?: Pick<DevicePosition, 'latitude' | 'longitude'> | null;
  profile?: RouteProfile;
  /** Forgets the old route first, and says so when there is no new one. */
  reset?: boolean;
}

/** The newest question for a way, as long as the phone looks for its place. */
let newest: { isLoading: boolean } | undefined;

/**
 * Asks for the way between a vehicle or station and the rider. Who has asked for another one before the phone knew
 * its place gets only that.
 */
export async function getDirectionAndDistance(
  target: { position?: GeoPoint | null },
  { customPosition, profile = PROFILE_FOOT_WALKING, reset = false }: DirectionOptions = {},
) {
  if (!getState().map.isEnabledLocation) {
    dispatch(getDirectionReset());
    return;
  }
  if (reset) {
    dispatch(getDirectionReset());
    dispatch(setDirectionLoading());
  }
  const own = { isLoading: reset || newest?.isLoading === true };
  newest = own;
  const isNewest = () => {
    if (newest !== own) return false;
    newest = undefined;
    return true;
  };
  try {
    if (!target.position) throw new Error('Nobody knows where it is');
    const [startLng, startLat] = target.position.coordinates;
    const { latitude, longitude } = customPosition ?? (await getPosition());
    if (!isNewest()) return;
    dispatch(getDirection({ startLng, startLat, endLng: longitude, endLat: latitude, profile }));
  } catch (error) {
    if (isNewest() && own.isLoading) dispatch(getDirectionFail(error));
  }
}

/** Hands the way to the phone's navigation app, for two wheels. */
export function getMapDirections(point?: GeoPoint | null) {
  if (point?.coordinates?.length !== 2) return;
  const [longitude, latitude] = point.coordinates;
  openLink(`google.navigation:q=${latitude},${longitude}&mode=l`).catch(() => {});
}
