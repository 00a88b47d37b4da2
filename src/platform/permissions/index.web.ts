import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { CheckPermission, Permission, PermissionState, RequestPermission } from './types';

export type * from './types';

/** A browser's names for permissions. The others need none there: stand-ins do that work. */
const names: Partial<Record<Permission, string>> = { location: 'geolocation', camera: 'camera' };

export const checkPermission: CheckPermission = async (permission) => {
  const set = handles.permissions[permission];
  const name = names[permission];
  if (set || !name || !hasPage) return set ?? 'granted';
  // Without a camera the rider gets the stand-in, which nobody has to permit.
  if (permission === 'camera' && !(await hasCamera())) return 'granted';
  return ask(name);
};

/**
 * What the browser has said, which it keeps up to date by itself. Each request to the operator asks for it, and would
 * otherwise leave only after what is being drawn.
 */
const known = new Map<string, PermissionStatus>();

async function ask(name: string): Promise<PermissionState> {
  try {
    const status = known.get(name) ?? (await navigator.permissions.query({ name: name as PermissionName }));
    // Some browsers keep it up to date only for somebody who listens.
    status.onchange ??= () => {};
    known.set(name, status);
    return status.state === 'granted' ? 'granted' : status.state === 'denied' ? 'blocked' : 'denied';
  } catch {
    // Some browsers don't tell what the rider has decided; the request itself will.
    return 'denied';
  }
}

export const requestPermission: RequestPermission = async (permission) => {
  const before = await checkPermission(permission);
  if (before !== 'denied' || handles.permissions[permission]) return before;
  const granted = permission === 'location' ? await tryPosition() : await tryCamera();
  if (granted) return 'granted';
  return checkPermission(permission);
};

const tryPosition = () =>
  new Promise<boolean>((resolve) => {
    navigator.geolocation.getCurrentPosition(
      () => resolve(true),
      // A position that can't be found at the moment doesn't mean that it may not be read.
      (error) => resolve(error.code !== error.PERMISSION_DENIED),
      { timeout: 10_000, maximumAge: 60_000 },
    );
  });

async function tryCamera() {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true });
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch {
    return false;
  }
}

async function hasCamera() {
  const devices = await navigator.mediaDevices?.enumerateDevices().catch(() => []);
  return Boolean(devices?.some((device) => device.kind === 'videoinput'));
}
