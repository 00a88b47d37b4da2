import { loadAsync } from 'expo-font';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { captureException } from '#/foundation/crash-reports';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import configuration from '#assets/icons/glyphs.json';
import font from '#assets/icons/RiderIcons.ttf';

const FAMILY = 'RiderIcons';
// Browsers load the icon font here; phones have it from their installation.
loadAsync({ [FAMILY]: font }).catch(captureException);

const characters = new Map(configuration.glyphs.map(({ css, code }) => [css, String.fromCodePoint(code)]));

export interface IconProps {
  name: string;
  size?: number;
  color?: string;
  /** Turned round for riders who read from right to left, as an arrow that leads on must be. */
  mirrors?: boolean;
  style?: StyleProp<TextStyle>;
}

/** One character of the icon font, so it can stand within a text. A name that the font lacks leaves its place empty. */
export function Icon({ name, size = 12, color, mirrors = false, style }: IconProps) {
  const { COLORMODE, WHITE, BLACK } = Colors.colors;
  const plain = COLORMODE ? WHITE : BLACK;
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      style={[{ fontSize: size, color: color ?? plain }, style, letter, mirrors && isRtlSet() && turned]}
    >
      {characters.get(name)}
    </Text>
  );
}

/** Whether the font has an icon of this name, which may come from an operator's settings. */
Icon.hasIcon = (name: string) => characters.has(name);

const turned: TextStyle = { transform: [{ scaleX: -1 }] };
const letter: TextStyle = { fontFamily: FAMILY, fontWeight: 'normal', fontStyle: 'normal' };
