import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useWalkingDuration } from '#/vehicle/walking-duration';

/** One line about the vehicle, beside its picture. */
export const Fact = ({ icon, children }: { icon: string; children: ReactNode }) => (
  <View style={styles.fact}>
    <Icon name={icon} size={14} color={ink(Colors.colors.GRAY_700)} />
    {typeof children === 'string' ? <FactText>{children}</FactText> : children}
  </View>
);

export const FactText = ({ children }: { children: ReactNode }) => (
  <Text style={[styles.text, { color: ink() }]}>{children}</Text>
);

/** How long the rider walks to the vehicle. */
export function WalkingTime() {
  const isAsked = useAppSelector(({ map }) => map.getDirection.inProgress);
  const { minutes } = useWalkingDuration();
  if (isAsked) return <ActivityIndicator size="small" />;
  return <FactText>{minutes === undefined ? strings('Map.dash') : `${minutes} min`}</FactText>;
}

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flexShrink: 1, fontSize: 14, lineHeight: 19, fontWeight: '500' },
});
