import { Alert, AppState, Platform } from 'react-native';
import { presentAgain, presentAlertsWith } from './queue';

export { forgetAlerts, openAlert, pressAlertButton, showAlert } from './queue';
export type * from './types';

presentAlertsWith(({ title, message, buttons, cancelable }, answer) => {
  let answered = false;
  const once = (give: () => void) => () => {
    if (answered) return;
    answered = true;
    give();
  };
  Alert.alert(
    title,
    message,
    buttons.map((button) => ({ ...button, onPress: once(() => answer(button)) })),
    { cancelable, onDismiss: once(() => answer(null)) },
  );
  return () => {
    answered = true;
  };
});

if (Platform.OS === 'android') {
  // Android drops an open alert when it tears down the activity in the background, and shows none that is
  // raised without an activity. Nobody would answer it, and every later alert would wait for ever.
  let inBackground = false;
  AppState.addEventListener('change', (state) => {
    if (state === 'active' && inBackground) presentAgain();
    inBackground = state === 'background';
  });
}
