/*
 * Gives the tutorial's controls one set of names for drawing and for tests.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

export const TutorialTestID = createTestIDFactory('tutorial', {
  screen: 'screen',
  closeButton: 'close-button',
  skipButton: 'skip-button',
  doneButton: 'done-button',
  skipForeverCheckbox: 'skip-forever-checkbox',
});
