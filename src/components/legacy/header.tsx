import type { ReactNode } from 'react';
import { type StyleProp, TouchableOpacity, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { Icon } from '../icon-font';
import { Theme } from './header-theme';
import { ink } from './ink';
import { TitleComponent } from './text';

interface ControlProps {
  onPress(): void;
  color?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const Control = ({
  label,
  onPress,
  style,
  testID,
  children,
}: ControlProps & { label: string; children: ReactNode }) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={8}
    onPress={onPress}
    style={[Theme(Colors.colors).headerBackButton, style]}
    testID={testID}
  >
    {children}
  </TouchableOpacity>
);

export const BackControl = ({ color = ink(), ...props }: ControlProps) => (
  <Control {...props} label={strings('Map.back')}>
    <Icon name={isRtlSet() ? 'arrows-right-long' : 'arrows-left-long'} size={30} color={color} />
  </Control>
);

export const CloseControl = ({ color = ink(), ...props }: ControlProps) => (
  <Control {...props} label={strings('PointsOfInterest.close')}>
    <View style={Theme(Colors.colors).plusIconContainer}>
      <Icon name="plus" size={32} color={color} />
    </View>
  </Control>
);

/** Width of a control in the header, margins included. */
const CONTROL_WIDTH = 72;

export function HeaderTitle({ children, color = ink() }: { children?: string; color?: string }) {
  const maxWidth = useWindowDimensions().width - 2 * CONTROL_WIDTH;
  return (
    <TitleComponent
      accessibilityRole="header"
      numberOfLines={2}
      style={[Theme(Colors.colors).headerTitle, { color, maxWidth, textAlign: 'center' }]}
    >
      {children}
    </TitleComponent>
  );
}
