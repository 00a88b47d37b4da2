import type { AccessibilityState } from 'react-native';

/** What browsers call the state of those that can't be "selected". */
const selectedAs: Record<string, string> = { button: 'aria-pressed', radio: 'aria-checked' };

/** A control's state by the names that browsers know. Phones know these and the older ones. */
export const ariaState = (
  { disabled, selected, checked, busy, expanded }: AccessibilityState = {},
  role = '',
) => ({
  'aria-disabled': disabled,
  'aria-checked': checked,
  'aria-busy': busy,
  'aria-expanded': expanded,
  // Phones read the older name.
  ...(selectedAs[role] && selected !== undefined
    ? { [selectedAs[role]]: selected, accessibilityState: { selected } }
    : { 'aria-selected': selected }),
});

const LEAST_TOUCH_AREA = 44;

/** How far beyond each of its edges a small control takes touches. */
export const touchMargin = (size: number) => Math.max(0, (LEAST_TOUCH_AREA - size) / 2);

/** Hides the ring that browsers draw around a focused text field: its own frame or cursor shows the focus. */
export const noOutline = { outlineStyle: 'solid', outlineWidth: 0 } as const;
