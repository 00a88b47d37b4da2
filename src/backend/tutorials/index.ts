export {
  dismissTutorial,
  getDismissedTutorials,
  getMenuTutorialState,
  getMenuTutorialStorageKey,
  persistTutorialSeenForUser,
} from './memory';
export * from './navigation';
export * from './state';
export { useTriggeredTutorial } from './triggered';
