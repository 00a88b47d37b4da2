/*
 * Two kinds of button for the sign-in screens: a half-width one meant to stand in a pair, and a
 * full-width one with an icon that leads to social login. Both take their colours from the palette
 * while rendering and their measures from a fixed sheet. In the half-width button later styles
 * win, so the customised look overrides the black background and the caller's containerStyle
 * overrides both.
 */
import { type StyleProp, StyleSheet, type TextStyle, TouchableOpacity, type ViewStyle } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { customButtonAuthStyle } from '#/components/legacy/build-look';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';

interface ButtonAuthProps {
  text: string;
  onPress(): void;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
}

/** One of the two buttons beside each other: log in, sign up. */
export const ButtonAuth = ({ text, onPress, containerStyle, textStyle, testID }: ButtonAuthProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    onPress={onPress}
    style={[
      styles.half,
      { backgroundColor: Colors.colors.BLACK },
      customButtonAuthStyle(Colors.colors).container,
      containerStyle,
    ]}
    testID={testID}
  >
    <Text
      numberOfLines={2}
      adjustsFontSizeToFit
      style={[styles.halfText, { color: Colors.colors.WHITE }, textStyle]}
    >
      {text}
    </Text>
  </TouchableOpacity>
);

/**
 * Takes only a handler, since its text, icon and colours are fixed here.
 */
export function ButtonOpenSocialLogin({ onPress }: Pick<ButtonAuthProps, 'onPress'>) {
  const { BLACK, GRAY_800 } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.wide, { backgroundColor: GRAY_800 }]}
    >
      <Icon name="link" size={18} color={BLACK} />
      <Text style={[styles.wideText, { color: BLACK }]}>{strings('Login.socialLoginButtonText')}</Text>
    </TouchableOpacity>
  );
}

/**
 * Two halves of 47% leave 6% of the row as the gap between them. Colours stay out of this sheet
 * because it is built once, when the module loads.
 */
const styles = StyleSheet.create({
  half: { width: '47%', height: 52, borderRadius: 8, paddingHorizontal: 6, justifyContent: 'center' },
  halfText: { fontSize: 16, lineHeight: 22, fontWeight: '600', textAlign: 'center' },
  wide: {
    width: '100%',
    height: 52,
    paddingHorizontal: 12,
    borderRadius: 8,
    flexDirection: 'row',
    gap: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  wideText: { flexShrink: 1, fontSize: 16, fontWeight: '500' },
});
