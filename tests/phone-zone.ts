import { runInThisContext } from 'node:vm';

const home = Intl.DateTimeFormat().resolvedOptions().timeZone;

/** Takes the phone to another time zone. Tests only have a copy of the environment, so it is changed outside. */
export const setPhoneZone = (zone: string) => runInThisContext(`process.env.TZ = '${zone}'`);

afterAll(() => setPhoneZone(home));
