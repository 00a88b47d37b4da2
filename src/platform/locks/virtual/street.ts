import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { handles } from '../../browser/handles';
import type { VirtualLock } from './air';
import type { Bolt, Speech } from './bolt';
import { iLockItSpeech } from './ilockit';
import { inversSpeech } from './invers';
import { showLocks } from './padlocks';
import { segwaySpeech } from './segway';

/** What each maker builds in: a lock of the local operator's fleet has keys that follow from its name. */
const makers: Record<string, (key: (word: string) => Uint8Array, bolt: Bolt) => Speech> = {
  ILOCKIT: (key, bolt) =>
    iLockItSpeech({ key: key('key').subarray(0, 16), seed: key('seed').subarray(0, 16) }, bolt),
  SEGWAY_QUECLINK: (key, bolt) => segwaySpeech({ key: bytesToHex(key('key')).slice(0, 8) }, bolt),
  INVERS: (key, bolt) => {
    const pass = (use: string) => ({
      token: Uint8Array.from([...key(`${use} token`), ...key(`${use} more`)]),
      sessionKey: key(`${use} session`).subarray(0, 20),
    });
    return inversSpeech([pass('ride'), pass('rental')], bolt);
  },
};

/** The lock of a vehicle of the local operator, which tells its maker in its name, such as "ILOCKIT-1042". */
export function lockBeside(name: string): VirtualLock | null {
  const [maker = '', code] = name.split('-');
  const build = makers[maker];
  if (!build || !code) return null;
  const place = () => handles.locks[name] ?? 'closed';
  let hangUp = () => {};
  const speech = build((word) => sha256(utf8ToBytes(`${name} ${word}`)), {
    place,
    move(to) {
      if (handles.lockTrouble !== 'jammed') handles.locks[name] = to;
      if (handles.lockTrouble === 'breaks off') hangUp();
      showLocks();
    },
  });
  // Locks appear at the page's edge from the first contact on.
  handles.locks[name] = place();
  showLocks();
  return {
    name,
    services: speech.services,
    connect(notify, end) {
      hangUp = end;
      return speech.connect(notify, end);
    },
    get trouble() {
      const { lockTrouble } = handles;
      if (lockTrouble === 'silent') return 'mute';
      return lockTrouble === 'away' || lockTrouble === 'slow' ? lockTrouble : undefined;
    },
  };
}
