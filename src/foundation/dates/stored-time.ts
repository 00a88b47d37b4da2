import { notes } from '#/foundation/notes';
import { dayjs } from './index';

/** Format in which earlier versions wrote times, in the language of that day. */
const OLD_FORM = 'MMMM Do YYYY, h:mm:ss a';

const DAY = 24 * 60 * 60 * 1000;

/** Remembers a point in time over a restart, in milliseconds. */
export const writeStoredTime = (key: string, time: number) => notes.write(key, String(time));

/** Reads a stored time; 0, long past, when nothing is stored or nobody can read it any more. */
export async function readStoredTime(key: string): Promise<number> {
  const text = await notes.read(key);
  if (!text) return 0;
  const time = Number(text);
  if (time > DAY) return time;
  return dayjs(text, OLD_FORM).valueOf() || 0;
}
