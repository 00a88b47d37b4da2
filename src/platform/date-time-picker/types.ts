import type { ReactElement } from 'react';

export interface DateTimePickerProps {
  value: Date;
  minimum?: Date;
  maximum?: Date;
  /** A day and a time were chosen. Seconds may still be those of `value`. */
  onChange(date: Date): void;
  /** The rider is through, whether something was chosen or not. */
  onClose(): void;
  accessibilityLabel: string;
}

/** The system's own picker. It is open for as long as it is drawn. */
export type DateTimePicker = (props: DateTimePickerProps) => ReactElement | null;
