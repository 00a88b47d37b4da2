import { ecb } from '@noble/ciphers/aes.js';
import { type Bolt, isSame, randomBytes, type Speech } from './bolt';

const uuid = (word: string) => `0000${word}-1212-efde-1523-785fef13d123`;
const [SERVICE, STATUS, LOGIN, COMMAND] = ['f00d', 'baaa', 'baab', 'beee'].map(uuid) as [
  string,
  string,
  string,
  string,
];
const statusBytes = { open: 0, closed: 1, halfway: 7 };

export interface ILockItKeys {
  key: Uint8Array;
  seed: Uint8Array;
}

/**
 * Gives a riddle to whoever knows the lock's seed, to be solved with its key, and then takes commands that
 * are counted from 1.
 */
export const iLockItSpeech = ({ key, seed }: ILockItKeys, bolt: Bolt): Speech => ({
  services: { [SERVICE]: [STATUS, LOGIN, COMMAND] },
  connect(notify) {
    const cipher = () => ecb(key, { disablePadding: true });
    // The solution is the riddle with one added to its last byte; beginning at 255 tests that it overflows to
    // 0.
    const riddle = [...randomBytes(15), 255];
    let isOpenToCommands = false;
    let count = 0;

    function login(bytes: number[]) {
      if (isSame(bytes, [...seed])) return notify(LOGIN, [...cipher().encrypt(Uint8Array.from(riddle))]);
      const solution = [...riddle.slice(0, 15), 0];
      isOpenToCommands = isSame(bytes, [...cipher().encrypt(Uint8Array.from(solution))]);
    }
    function command(bytes: number[]) {
      if (!isOpenToCommands || bytes.length !== 16) return;
      count++;
      const [low = 0, high = 0, code, ...rest] = cipher().decrypt(Uint8Array.from(bytes));
      if (low + high * 256 !== count || rest.some((byte) => byte !== 0)) return;
      if (code === 1) bolt.move('open');
      if (code === 2) bolt.move('closed');
    }
    return {
      read: (from) => (from === STATUS ? [statusBytes[bolt.place()]] : []),
      write(to, bytes) {
        if (to === LOGIN) login(bytes);
        if (to === COMMAND) command(bytes);
      },
    };
  },
});
