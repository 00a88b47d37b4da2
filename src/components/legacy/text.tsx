import { Text, type TextProps } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { fontFamilies } from '#/foundation/texts/text-styles';

/**
 * A text of the older screens. They have no room for larger letters, so it keeps its size whatever the phone
 * is set to.
 */
const fixedText = (kind: 'text' | 'title') => (props: TextProps) => (
  <Text {...props} allowFontScaling={false} style={[fontFamilies(Colors.colors)[kind], props.style]} />
);

export const TextComponent = fixedText('text');
export const TitleComponent = fixedText('title');
