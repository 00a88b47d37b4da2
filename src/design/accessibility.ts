import type { AccessibilityState } from 'react-native';

/** Browsers know a control's state by these names alone, phones by these and the older ones. */
export const ariaState = (
  { disabled, selected, checked, busy, expanded }: AccessibilityState = {},
  role?: string,
) => ({
  'aria-disabled': disabled,
  'aria-selected': selected,
  'aria-checked': checked,
  'aria-busy': busy,
  'aria-expanded': expanded,
  // Browsers know no buttons that are selected, only pressed ones.
  ...(role === 'button' && selected !== undefined && { 'aria-pressed': selected }),
});

const LEAST_TOUCH_AREA = 44;

/** What a small control takes touches beyond each of its edges. */
export const touchMargin = (size: number) => Math.max(0, (LEAST_TOUCH_AREA - size) / 2);

/** For text fields: a browser draws a ring around whatever has the focus, which their own frame or cursor shows. */
export const noOutline = { outlineStyle: 'solid', outlineWidth: 0 } as const;
