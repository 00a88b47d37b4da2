import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { isRtlSet } from '#/foundation/layout-direction';

interface ControlProps {
  onPress: () => void;
  color?: string;
  testID?: string;
}

const Control = ({
  onPress,
  label,
  testID,
  children,
}: ControlProps & { label: string; children: ReactNode }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={8}
    onPress={onPress}
    style={styles.control}
    testID={testID}
  >
    {children}
  </Pressable>
);

const Line = ({ path, color = 'black' }: { path: string; color?: string }) => (
  <Svg width={28} height={28} viewBox="0 0 24 24">
    <Path
      d={path}
      stroke={color}
      strokeWidth={1.8}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  </Svg>
);

export const BackControl = (props: ControlProps) => (
  <Control {...props} label="Back">
    <Line color={props.color} path={isRtlSet() ? 'M4 12h16M14 6l6 6-6 6' : 'M20 12H4M10 6l-6 6 6 6'} />
  </Control>
);

export const CloseControl = (props: ControlProps) => (
  <Control {...props} label="Close">
    <Line color={props.color} path="M6 6l12 12M18 6L6 18" />
  </Control>
);

export const HeaderTitle = ({ children, color = 'black' }: { children?: string; color?: string }) => (
  <Text numberOfLines={1} style={[styles.title, { color }]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({
  control: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 18, lineHeight: 22, fontWeight: '700' },
});
