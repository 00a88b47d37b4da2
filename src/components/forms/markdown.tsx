import type { StyleProp, TextStyle } from 'react-native';
import { StyleSheet, Text } from 'react-native';
import Renderer, {
  type MarkdownProps as RendererProps,
  type RenderRules,
} from 'react-native-markdown-display';
import { Colors } from '#/design/theming/legacy-palette';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { openLink } from '#/platform/links';

interface MarkdownProps {
  children: string;
  style?: StyleProp<TextStyle>;
  linkStyle?: StyleProp<TextStyle>;
  /** Styles of paragraphs, lists and other elements that don't look as usual. */
  elements?: RendererProps['style'];
}

const open = (url: string) => {
  if (url) openLink(url).catch((error) => console.warn('The link could not be opened', error));
};

const rules: RenderRules = {
  link: ({ key, attributes }, children, _, { link }) => (
    <Text key={key} accessibilityRole="link" onPress={() => open(attributes.href)} style={link}>
      {children}
    </Text>
  ),
};

/** A text of the operator. Its links open outside the app. */
export function Markdown({ children, style, linkStyle, elements }: MarkdownProps) {
  const body = StyleSheet.flatten(style) ?? {};
  return (
    <Renderer
      rules={rules}
      // Pictures can be links, too.
      onLinkPress={(url) => {
        open(url);
        return false;
      }}
      style={{
        body,
        textgroup: { textAlign: body.textAlign ?? getTextAlign() },
        paragraph: styles.paragraph,
        link: { ...styles.link, color: Colors.colors.ACTIVE, ...StyleSheet.flatten(linkStyle) },
        ...elements,
      }}
    >
      {children}
    </Renderer>
  );
}

/** A link in Markdown. Text and address go in unchanged. */
export const createMarkdownLink = (text: string, url: string) => `[${text}](${url})`;

const styles = StyleSheet.create({
  paragraph: { marginTop: 0, marginBottom: 0 },
  link: { textDecorationLine: 'none' },
});
