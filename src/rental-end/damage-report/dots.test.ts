/*
 * Checks where dots land and which damages count, without rendering: positions are built backwards
 * from the middle of the operators' frame, so each phone frame must give its own middle.
 */
import type { Damage } from '#/foundation/records';
import { containFit, findDamagedParts, placeDot } from './dots';

test('a dot stays on its part, whatever room the picture has', () => {
  const picture = { width: 480, height: 300 };
  // The operator marked the middle of the picture.
  const [posX, posY] = [(179.2 - 17.5) * 1.2, (240 - 120 + 17.5) * 1.4];
  for (const frame of [
    { width: 358.4, height: 240 },
    { width: 358.4, height: 600 },
    { width: 800, height: 300 },
  ]) {
    // In the frame of 800 by 300, a picture with the aspect 1.6 is 480 wide with 160 free on both
    // sides, so x is 160 + 240 = 400.
    const { x, y } = placeDot(posX, posY, picture, frame);
    expect(x).toBeCloseTo(frame.width / 2);
    expect(y).toBeCloseTo(frame.height / 2);
  }
  expect(containFit(2, 100, 100)).toEqual({ imgW: 100, imgH: 50, offX: 0, offY: 25 });
});

test('only confirmed damages of known parts are shown, all of one part together', () => {
  // Id 2 falls out by its state, id 4 because no part has the code 'wing'.
  const damages = [
    { id: 1, part: 'bell', state: 'APPROVED' },
    { id: 2, part: 'bell', state: 'REPORTED' },
    { id: 3, part: 'bell', state: 'APPROVED' },
    { id: 4, part: 'wing', state: 'APPROVED' },
  ] as Damage[];
  const found = findDamagedParts([{ code: 'bell', name: 'Damage.bell' }], damages);
  expect(found.map(({ name, damages: shown }) => [name, shown.map(({ id }) => id)])).toEqual([
    ['Bell', [1, 3]],
  ]);
});
