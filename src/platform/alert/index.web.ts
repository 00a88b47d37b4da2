import { openDialog } from '../browser/dialog';
import { presentAlertsWith } from './queue';

export { forgetAlerts, openAlert, pressAlertButton, showAlert } from './queue';
export type * from './types';

presentAlertsWith(({ title, message, buttons, cancelable }, answer) =>
  openDialog({
    role: 'alertdialog',
    title,
    message,
    buttons: buttons.map((button) => ({ ...button, press: () => answer(button) })),
    onCancel: cancelable ? () => answer(null) : undefined,
  }),
);
