import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { Icon } from '../icon-font';

interface InputProps
  extends Pick<
    TextInputProps,
    'value' | 'editable' | 'placeholder' | 'placeholderTextColor' | 'selectionColor' | 'style' | 'testID'
  > {
  onChange?(text: string): void;
  /** Called when the rider touches the field, whether it takes a text or not. */
  press?(): void;
  icon?: string;
  iconColor?: string;
}

export function Input({ onChange, press, icon, iconColor, editable = true, ...props }: InputProps) {
  const field = (
    <TextInput
      accessibilityLabel={props.placeholder}
      underlineColorAndroid="transparent"
      {...props}
      style={[props.style, icon && { paddingEnd: 40, writingDirection: getWritingDirection() }]}
      editable={editable}
      onChangeText={onChange}
      onStartShouldSetResponderCapture={() => {
        press?.();
        return false;
      }}
    />
  );
  if (!icon) return field;
  return (
    <View>
      {field}
      <View pointerEvents="none" style={styles.icon}>
        <Icon name={icon} size={20} color={iconColor} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  icon: { position: 'absolute', top: 0, bottom: 0, end: 12, justifyContent: 'center' },
});
