export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface AlertRequest {
  title: string;
  message?: string;
  /** At most three. Without any, one "OK" closes the alert. */
  buttons?: AlertButton[];
  /** Whether a tap outside or the back button closes it. Off unless said. */
  cancelable?: boolean;
  onDismiss?: () => void;
}

/** Shows an alert above everything; a second one waits until the first is answered. */
export type ShowAlert = (request: AlertRequest) => void;
