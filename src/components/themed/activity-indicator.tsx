import { type ActivityIndicatorProps, ActivityIndicator as NativeActivityIndicator } from 'react-native';
import { resolveInk } from './colors';
import { useTheme } from './theme';

export function ActivityIndicator({ color, ...props }: ActivityIndicatorProps) {
  const { colors } = useTheme();
  return <NativeActivityIndicator {...props} color={color || resolveInk(colors, 'primary')} />;
}
