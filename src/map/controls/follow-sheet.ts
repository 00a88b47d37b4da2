import { Extrapolation, interpolate } from 'react-native-reanimated';
import { NEARBY_SHEET_TOP_SNAP_POINT_INDEX } from '../nearby/position';

const FADE_OUT_START_INDEX = NEARBY_SHEET_TOP_SNAP_POINT_INDEX - 0.5;

/** How the bar that rests at `bar.top` keeps above the sheet, and hides behind it at its full height. */
export function followSheet(
  sheet: { top: number; index: number },
  bar: { top: number; height: number },
  gap: number,
) {
  'worklet';
  // At its full height, a sheet reaches the top of a phone without a notch.
  const isGone = sheet.top <= 0 && sheet.index < 0;
  if (isGone || bar.height <= 0) return { opacity: 1, translateY: 0 };
  const expansion = interpolate(
    sheet.index,
    [FADE_OUT_START_INDEX, NEARBY_SHEET_TOP_SNAP_POINT_INDEX],
    [0, 1],
    Extrapolation.CLAMP,
  );
  const opening = interpolate(sheet.index, [-1, -0.5], [0, 1], Extrapolation.CLAMP);
  const follow = Math.min(0, sheet.top - gap - bar.height - bar.top);
  return { opacity: opening * (1 - expansion), translateY: follow + expansion * (bar.height + gap) };
}
