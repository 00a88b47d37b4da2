import type { DateTimePicker as Picker } from './types';

export type * from './types';

/** A date as browsers write it into a field: the rider's own time, without a zone. */
const write = (date: Date) =>
  new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, 16);

export const DateTimePicker: Picker = ({ value, minimum, maximum, onChange, accessibilityLabel }) => (
  <input
    type="datetime-local"
    aria-label={accessibilityLabel}
    autoFocus
    value={write(value)}
    min={minimum && write(minimum)}
    max={maximum && write(maximum)}
    onChange={({ target }) => target.value && onChange(new Date(target.value))}
    style={{ boxSizing: 'border-box', width: '100%', height: 44, font: '16px system-ui, sans-serif' }}
  />
);
