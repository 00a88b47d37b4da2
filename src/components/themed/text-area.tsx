import { TextInput, type TextInputProps } from 'react-native';
import { createWithTheme } from '#/design/theming/themed-styles';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { useTheme, useThemedStyles } from './theme';

const LINE_HEIGHT = 24;

/** A text field of several lines. */
export function TextArea({ numberOfLines = 4, style, ...props }: TextInputProps) {
  const styles = useThemedStyles(stylesFn);
  const { colors, metrics } = useTheme();
  const minHeight = numberOfLines * LINE_HEIGHT + 2 * metrics.spacing.md;
  return (
    <TextInput
      multiline
      placeholderTextColor={colors.contextual.text[300]}
      {...props}
      style={[styles.input, { minHeight }, style]}
    />
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => ({
  input: {
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.contextual.background[300],
    borderRadius: borderRadius.xs,
    fontSize: 16,
    lineHeight: LINE_HEIGHT,
    color: colors.contextual.text[950],
    textAlign: getTextAlign(),
    textAlignVertical: 'top',
  },
}));
