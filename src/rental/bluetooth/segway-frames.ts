export const UNLOCK_COMMAND = 5;
export const LOCK_COMMAND = 21;
export const COMMAND_SUCCESS = 1;
export const AUTHENTICATION = 1;
export const AUTHENTICATION_REFUSED = 16;
const QUERY = 49;

/** The key that the lock hands out for one connection; 0 is a key like any other. */
let communicationKey: number | null = null;
export const setCommunicationKey = (key: number) => {
  communicationKey = key;
};
export const resetCommunicationKey = () => {
  communicationKey = null;
};

/**
 * Unproven: no real lock has confirmed this variant (polynomial 0x31, lowest bit first, from 0). If one
 * refuses every frame with a "CRC error", this is the only place to change.
 */
export function crc8(bytes: readonly number[]) {
  let crc = 0;
  for (const byte of bytes) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit++) crc = crc & 1 ? (crc >> 1) ^ 0x8c : crc >> 1;
  }
  return crc;
}

export function generateCommand(opcode: number, data: readonly number[] = [1]) {
  const mask = Math.round(Math.random() * 255);
  if (opcode !== AUTHENTICATION && communicationKey === null) {
    throw new Error('Auth command requires communication key');
  }
  const frame = [
    0xa3,
    0xa4,
    data.length,
    (mask + 50) & 255,
    opcode === AUTHENTICATION || communicationKey === null ? 0 : communicationKey ^ mask,
    opcode ^ mask,
    ...data.map((byte) => byte ^ mask),
  ];
  return [...frame, crc8(frame)];
}

export const getAuthData = (key: string) =>
  generateCommand(
    AUTHENTICATION,
    Array.from(key, (letter) => letter.charCodeAt(0) & 255),
  );

export function generateUnlockCommand() {
  const seconds = Math.floor(Date.now() / 1000);
  const time = [24, 16, 8, 0].map((shift) => (seconds >>> shift) & 255);
  return generateCommand(UNLOCK_COMMAND, [1, 1, 2, 3, 4, ...time, 1]);
}
export const generateLockCommand = () => generateCommand(LOCK_COMMAND);
export const generateQueryCommand = () => generateCommand(QUERY);

/** What a frame of the lock says, as far as it has arrived. */
export function readFrame(frame: Uint8Array) {
  const [, , length = 0, masked, , opcode] = frame;
  if (masked === undefined || opcode === undefined) throw new Error('Unknown protocol error');
  const mask = (masked - 50) & 255;
  return {
    command: opcode ^ mask,
    data: Array.from(frame.subarray(6, 6 + length), (byte) => byte ^ mask),
  };
}
