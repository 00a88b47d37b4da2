export {
  dismissTutorial,
  getDismissedTutorials,
  getMenuTutorialState,
  getMenuTutorialStorageKey,
  type MenuTutorialState,
  persistTutorialSeenForUser,
  setMenuTutorialState,
} from './memory';
export * from './navigation';
export * from './state';
export { useTriggeredTutorial } from './triggered';
