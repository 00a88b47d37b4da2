import { strings } from '#/foundation/texts/translations';
import { openAlert, showAlert } from '#/platform/alert';

/** The last question before a package costs money. A second tap doesn't ask again. */
export const askToBuy = () =>
  new Promise<boolean>((answer) => {
    if (openAlert()) return answer(false);
    showAlert({
      title: strings('Packages.alertQuestion'),
      message: strings('Packages.alertQuestionDescription'),
      cancelable: false,
      buttons: [
        { text: strings('Packages.alertNO'), style: 'cancel', onPress: () => answer(false) },
        { text: strings('Packages.alertYES'), onPress: () => answer(true) },
      ],
    });
  });
