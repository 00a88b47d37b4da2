/** A value from a link: a text, or true for a name without a value. */
type Value = string | boolean | null | undefined;

export const isYes = (value: Value) => value === true || value === 'true';
export const isSet = (value: Value) => Boolean(value) && value !== 'false';

/** How a visit to a bank ended, as its link has it. While the bank takes its time, some say as well "not paid". */
export const endOfVisit = (said: { success?: Value; pending?: Value }) =>
  isYes(said.success) || isSet(said.pending) ? 'approved' : 'over';
