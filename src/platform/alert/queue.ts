/*
 * Keeps alerts in line so that one is open at a time, and leaves the drawing to a presenter that
 * each platform registers. A request waits in `waiting`, moves to `open` when its turn comes, and
 * leaves by an answer, by being taken back or by `forgetAlerts`.
 */
import type {
  AlertButton,
  AlertRequest,
  ForgetAlerts,
  OpenAlert,
  OpenAlertNow,
  PressAlertButton,
  ShowAlert,
} from './types';

/** Takes the chosen button; null when the alert was closed without one. */
type Answer = (button: AlertButton | null) => void;
/** Draws the alert and returns what takes it away again. */
type Present = (alert: OpenAlert, answer: Answer) => () => void;

const waiting: AlertRequest[] = [];
let open: { request: AlertRequest; alert: OpenAlert; answer: Answer; close: () => void } | null = null;
let present: Present = () => () => {};

export const presentAlertsWith = (presenter: Present) => {
  present = presenter;
};

export const showAlert: ShowAlert = (request) => {
  waiting.push(request);
  if (!open) showNext();
  return () => takeBack(request);
};

function takeBack(request: AlertRequest) {
  const place = waiting.indexOf(request);
  if (place >= 0) waiting.splice(place, 1);
  // Requests are told apart by identity, so an equal title doesn't matter.
  if (open?.request !== request) return;
  open.close();
  open = null;
  showNext();
}

function showNext() {
  const request = waiting.shift();
  if (!request) return;
  const alert: OpenAlert = {
    title: request.title,
    message: request.message,
    buttons: request.buttons?.length ? request.buttons : [{ text: 'OK' }],
    cancelable: request.cancelable ?? false,
  };
  const shown = {
    request,
    alert,
    answer: (button: AlertButton | null) => {
      // An answer counts once: a second press, or one after the alert was taken back, finds
      // another alert or none in `open`.
      if (open !== shown) return;
      // Cleared before the handler runs, so that an alert raised in there can open.
      open = null;
      shown.close();
      try {
        if (button) button.onPress?.();
        else request.onDismiss?.();
      } finally {
        // The handler may have opened the next one already; another call would overwrite it.
        if (!open) showNext();
      }
    },
    close: () => {},
  };
  // Set before drawing, because `answer` compares against it.
  open = shown;
  shown.close = present(alert, shown.answer);
}

/** Puts the open alert up once more, where the device may have dropped it together with the screen. */
export const presentAgain = () => {
  if (!open) return;
  open.close();
  open.close = present(open.alert, open.answer);
};

export const openAlert: OpenAlertNow = () => open?.alert ?? null;

export const pressAlertButton: PressAlertButton = (text) => {
  const button = open?.alert.buttons.find((each) => each.text === text);
  if (!open || !button) {
    throw new Error(`No alert with a button "${text}" is open, only ${JSON.stringify(openAlert())}`);
  }
  open.answer(button);
};

export const forgetAlerts: ForgetAlerts = () => {
  // Drops all requests without calling their handlers; the presenter stays.
  waiting.length = 0;
  open?.close();
  open = null;
};
