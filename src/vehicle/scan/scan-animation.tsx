import { View } from 'react-native';
import { type AnimationSource, AnimationView } from '#/platform/animation';
import scanned from '#assets/animations/scanned.json';
import scanning from '#assets/animations/scanning.json';
import unlocked from '#assets/animations/unlocked.json';
import unlocking from '#assets/animations/unlocking.json';
import { ScanQrTestID } from './test-ids';

/** Where the way from a code to a ride stands. */
export const RentState = {
  SCANNING: 'scanning',
  SCANNED: 'scanned',
  /** The vehicle is looked up, the rider is asked something, or it joins a group: nothing is unlocked yet. */
  READ: 'read',
  RENTING: 'renting',
  RENTED: 'rented',
} as const;
export type RentState = (typeof RentState)[keyof typeof RentState];

const animations: Record<RentState, [source: AnimationSource, loop: boolean]> = {
  scanning: [scanning, true],
  scanned: [scanned, false],
  read: [scanned, false],
  renting: [unlocking, true],
  rented: [unlocked, false],
};

/** Milliseconds from the moment a code was seen until the rider has seen that it was. */
export const SCANNED_LENGTH = ((scanned.op - scanned.ip) / scanned.fr) * 1000;

export function ScanAnimation({ rentState }: { rentState: RentState }) {
  const [source, loop] = animations[rentState];
  // A code that was seen to be read isn't read once more.
  const shown = rentState === RentState.READ ? RentState.SCANNED : rentState;
  return (
    <View style={{ width: SIZE, height: SIZE, alignSelf: 'center' }} testID={ScanQrTestID.scanFrame}>
      <AnimationView key={shown} source={source} loop={loop} style={{ flex: 1 }} />
    </View>
  );
}

const SIZE = 300;
