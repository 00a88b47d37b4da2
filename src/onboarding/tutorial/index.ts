export { Tutorial, tutorialNavigationOptions } from './screen';
export { TutorialTestID } from './test-ids';
