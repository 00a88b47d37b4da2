import { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { useSheetExpansion } from '#/components/bottom-sheet';
import { useTheme } from '#/design';

const MOST = 200;

/** Fades in what only matters once the sheet is pulled up: until then it takes no room, nor the gap before it. */
export function useExpandedFadeInStyle() {
  const gap = useTheme().spacing['3'];
  const expansion = useSheetExpansion();
  return useAnimatedStyle(() => {
    const progress = interpolate(expansion.get(), [0.3, 1], [0, 1], 'clamp');
    return {
      maxHeight: MOST * progress,
      opacity: progress,
      marginBottom: (progress - 1) * gap,
      // Hidden content would take the taps for what stands in its place.
      overflow: progress < 1 ? 'hidden' : 'visible',
    };
  });
}
