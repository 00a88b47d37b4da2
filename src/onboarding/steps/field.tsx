import { type Ref, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { noOutline, stylesForm } from '#/components/forms';
import { Colors } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';

interface FieldProps extends Omit<TextInputProps, 'onFocus' | 'onBlur' | 'style'> {
  placeholder: string;
  ref?: Ref<TextInput>;
}

/** A text field for the onboarding. Its placeholder is all that names it, so that one must be easy to read. */
export function Field(props: FieldProps) {
  const [isFocused, setIsFocused] = useState(false);
  const colors = Colors.colors;
  return (
    <TextInput
      accessibilityLabel={props.placeholder}
      allowFontScaling={false}
      autoCorrect={false}
      onBlur={() => setIsFocused(false)}
      onFocus={() => setIsFocused(true)}
      placeholderTextColor={colors.GRAY_1000}
      submitBehavior="submit"
      style={[
        stylesForm(colors).inputText,
        styles.field,
        { writingDirection: getWritingDirection() },
        isFocused && { borderColor: colors.ACTIVE },
      ]}
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 12, ...noOutline, borderWidth: 1, fontSize: 16, fontWeight: '500' },
});
