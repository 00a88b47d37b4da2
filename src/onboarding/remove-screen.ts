import { StackActions } from '@react-navigation/native';
import type { AppNavigation } from '#/foundation/navigation';

/** Takes a screen out of its stack, also from under another one. */
export const removeScreen = (navigation: AppNavigation) =>
  navigation.dispatch({ ...StackActions.pop(), target: navigation.getState().key });
