import { fromHex, hmacSha1Hex } from '#/platform/crypto';
import { base64ToByteArray, getBase64 } from './bytes';

export const commandBits = {
  CENTRAL_LOCK_CLOSE: 1,
  CENTRAL_LOCK_OPEN: 2,
  IMMOBILIZER_LOCK: 4,
  IMMOBILIZER_UNLOCK: 8,
  BOARD_RESET: 16,
  GSM_RESET: 32,
  GPRS_RESET: 64,
  BLE_RESET: 128,
  TRIGGER_RELAY: 256,
  READ_TAG: 512,
  TRIGGER_DISCONNECT: 1024,
  TRIGGER_RELAY_EXTENDED: 2048,
};

/** The place of each value in the unit's status. */
export const STATUS = {
  IGNITION: 0,
  CENTRAL_LOCK: 1,
  IMMOBILIZER: 2,
  DOORS: 3,
  WINDOWS: 4,
  LIGHTS: 5,
  HANDBRAKE: 6,
  CENTRAL_LOCK_CAN: 7,
  BOARD_VOLTAGE1: 8,
  BOARD_VOLTAGE2: 9,
  CHARGE: 10,
  QUICK_CHARGE: 11,
  CHARGE_ADAPTER: 12,
  CRUISING_RANGE1: 13,
  CRUISING_RANGE2: 14,
  ALARM_INPUT1: 15,
  ALARM_INPUT2: 16,
  RELAY_STATE: 17,
  CENTRAL_LOCK_INTELLIGENT: 19,
};

/** The unit's challenge in base64. It makes a new one for each connection. */
let commandChallenge: string | null = null;
export const setCommandChallenge = (challenge: string | null) => {
  commandChallenge = challenge;
};
export const resetCommandChallenge = () => setCommandChallenge(null);

const PIECE = 18;

/** The access token in packets, each of which says how much is still to come, itself included. */
export function generateTokenArray(token: string) {
  const bytes = [...base64ToByteArray(token)];
  const packets: number[][] = [];
  for (let start = 0; start < bytes.length; start += PIECE) {
    packets.push([bytes.length - start, 0, ...bytes.slice(start, start + PIECE)]);
  }
  return packets;
}

export const generateCommandBitmask = (bits: number | readonly number[]) =>
  typeof bits === 'number' ? bits : bits.reduce((sum, bit) => sum + bit, 0);

export const generateUnlockCommand = () =>
  generateCommandBitmask([commandBits.CENTRAL_LOCK_OPEN, commandBits.IMMOBILIZER_UNLOCK]);
export const generateLockCommand = () =>
  generateCommandBitmask([commandBits.CENTRAL_LOCK_CLOSE, commandBits.IMMOBILIZER_LOCK]);

/** A command signed for this connection; null while anything for it is missing. */
export function generateCommand(command: number, sessionKey: string | null) {
  if (!commandChallenge || !command || !sessionKey) return null;
  const order = [0, 8, 16, 24].map((shift) => (command >>> shift) & 255).concat(Array(6).fill(0));
  const message = Uint8Array.from([...order, ...base64ToByteArray(commandChallenge)]);
  const signature = fromHex(hmacSha1Hex(base64ToByteArray(sessionKey), message));
  return getBase64([...order, ...signature.subarray(0, 10)]);
}
