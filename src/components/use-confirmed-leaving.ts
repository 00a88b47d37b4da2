import { usePreventRemove } from '@react-navigation/native';
import { useRef } from 'react';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';

interface Confirmation {
  title: string;
  message: string;
  cancelText?: string;
  confirmText?: string;
}

/** A question that is asked once at a time, however often the rider taps. */
export function useExitQuestion({
  title,
  message,
  cancelText = strings('Modal.no'),
  confirmText = strings('Modal.yes'),
}: Confirmation) {
  const isAsking = useRef(false);
  return (leave: () => void) => {
    if (isAsking.current) return;
    isAsking.current = true;
    const answer = (act?: () => void) => () => {
      isAsking.current = false;
      act?.();
    };
    showAlert({
      title,
      message,
      buttons: [
        { text: cancelText, style: 'cancel', onPress: answer() },
        { text: confirmText, style: 'destructive', onPress: answer(leave) },
      ],
    });
  };
}

interface Options {
  shouldPrevent: boolean;
  exitConfirmation: Confirmation;
  onExitConfirmed?(): void;
}

/**
 * Asks riders who go back from the calling screen whether they want to. Going on to another screen doesn't
 * count.
 */
export function usePreventGoBack({ shouldPrevent, exitConfirmation, onExitConfirmed }: Options) {
  const navigation = useAppNavigation();
  const ask = useExitQuestion(exitConfirmation);
  usePreventRemove(shouldPrevent, ({ data: { action } }) => {
    if (action.type === 'NAVIGATE') return navigation.dispatch(action);
    ask(() => {
      onExitConfirmed?.();
      navigation.dispatch(action);
    });
  });
}
