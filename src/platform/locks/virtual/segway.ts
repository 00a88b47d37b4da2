import { type Bolt, isSame, type Speech } from './bolt';

const uuid = (number: number) => `6e40000${number}-b5a3-f393-e0a9-e50e24dcca9e`;
const [SERVICE, TO_LOCK, FROM_LOCK] = [uuid(1), uuid(2), uuid(3)];

const [LOGIN, OPEN, REFUSED, CLOSE, QUERY] = [1, 5, 16, 21, 49] as const;
const stateBits = { halfway: 0, open: 1, closed: 2 };

const mirror = (byte: number) =>
  Number.parseInt(byte.toString(2).padStart(8, '0').split('').reverse().join(''), 2);
/**
 * The check sum that the app assumes, reckoned another way. That the app's frames pass here says nothing
 * about real locks: none has confirmed it yet.
 */
const checkSum = (bytes: readonly number[]) =>
  mirror(
    bytes.reduce((sum, byte) => {
      let rest = sum ^ mirror(byte);
      for (let bit = 0; bit < 8; bit++) rest = ((rest << 1) ^ (rest & 128 ? 0x131 : 0)) & 255;
      return rest;
    }, 0),
  );

/** How far the phone's clock may be off, in seconds. */
const CLOCK_TOLERANCE = 5;

function isOrderToOpen(data: readonly number[]) {
  const time = data.slice(5, 9).reduce((sum, byte) => sum * 256 + byte, 0);
  const isTimely = Math.abs(time - Date.now() / 1000) < CLOCK_TOLERANCE;
  return data.length === 10 && isSame(data.slice(0, 5), [1, 1, 2, 3, 4]) && data[9] === 1 && isTimely;
}

export interface SegwayKeys {
  key: string;
  /** The key that the lock hands to a phone which knows its first one. */
  communicationKey?: number;
}

/**
 * Takes masked frames with a check sum, and after the login only those with the key that the lock handed out.
 */
export const segwaySpeech = ({ key, communicationKey = 77 }: SegwayKeys, bolt: Bolt): Speech => ({
  services: { [SERVICE]: [TO_LOCK, FROM_LOCK] },
  connect(notify) {
    let isKnown = false;
    const answer = (opcode: number, ...data: number[]) => {
      const noise = 210;
      const masked = [0, opcode, ...data].map((byte) => byte ^ noise);
      const frame = [0xa3, 0xa4, data.length, (noise + 50) % 256, ...masked];
      notify(FROM_LOCK, [...frame, checkSum(frame)]);
    };
    function obey(opcode: number, data: number[]) {
      if (opcode === QUERY) return answer(QUERY, 0, 0, stateBits[bolt.place()] | 4);
      if (opcode === OPEN ? !isOrderToOpen(data) : opcode !== CLOSE) return answer(opcode, 9);
      bolt.move(opcode === OPEN ? 'open' : 'closed');
      answer(opcode, 1);
    }
    return {
      write(to, frame) {
        const [first, second, length, masked = 0, sender = 0, ...rest] = frame;
        if (to !== TO_LOCK || first !== 163 || second !== 164) return;
        const noise = (masked + 256 - 50) % 256;
        const [opcode = 0, ...data] = rest.slice(0, -1).map((byte) => byte ^ noise);
        if (data.length !== length) return;
        if (checkSum(frame.slice(0, -1)) !== frame.at(-1)) return answer(REFUSED, 1);
        if (opcode === LOGIN) {
          isKnown = sender === 0 && String.fromCharCode(...data) === key;
          return isKnown ? answer(LOGIN, 1, communicationKey) : answer(REFUSED, 3);
        }
        if (isKnown && (sender ^ noise) === communicationKey) obey(opcode, data);
      },
    };
  },
});
