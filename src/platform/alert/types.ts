export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface AlertRequest {
  title: string;
  message?: string;
  /** Up to three buttons. Without any, one "OK" closes the alert. */
  buttons?: AlertButton[];
  /** Whether a tap outside or the back button closes it. Off unless said. */
  cancelable?: boolean;
  /** Closed without choosing a button. */
  onDismiss?: () => void;
}

/**
 * Shows an alert above everything; a second one waits until the first is answered. Returns what takes it back
 * unanswered. A phone can't take away what it shows: there the buttons then only close it.
 */
export type ShowAlert = (request: AlertRequest) => () => void;

export interface OpenAlert {
  title: string;
  message?: string;
  buttons: AlertButton[];
  cancelable: boolean;
}
/** What the rider sees now. For tests, there is answering it, and `forgetAlerts` starts the next one without any. */
export type OpenAlertNow = () => OpenAlert | null;
export type PressAlertButton = (text: string) => void;
export type ForgetAlerts = () => void;
