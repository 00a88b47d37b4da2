import { showAlert } from '#/platform/alert';
import { closeApp } from '#/platform/app-state';
import { strings } from '../texts/translations';

export const closeTheAppAlert = () =>
  showAlert({
    title: strings('CloseAppAlert.title'),
    message: strings('CloseAppAlert.description'),
    cancelable: true,
    buttons: [
      { text: strings('CloseAppAlert.yes'), onPress: closeApp },
      { text: strings('CloseAppAlert.no') },
    ],
  });
