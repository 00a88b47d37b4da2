import type { ActivityIndicatorProps } from 'react-native';
import { ActivityIndicator as NamedIndicator } from '#/design/activity-indicator';
import { resolveInk } from './colors';
import { useTheme } from './theme';

export function ActivityIndicator({ color, ...props }: ActivityIndicatorProps) {
  const { colors } = useTheme();
  return <NamedIndicator {...props} color={color || resolveInk(colors, 'primary')} />;
}
