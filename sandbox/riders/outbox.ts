/** A message that the operator "sent". Nothing leaves this machine: it is read on the control page. */
export interface Message {
  at: string;
  tenant: string;
  kind: 'sms' | 'mail' | 'push';
  to: string;
  subject: string;
  text: string;
  /** The sign-in code, when the message brings one. */
  code?: string;
  /** The page that the message asks the rider to open. */
  link?: string;
}

export type Outbox = Message[];
