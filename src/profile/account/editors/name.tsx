import { useState } from 'react';
import { StyleSheet, type TextInputProps, View } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { Field } from '#/onboarding/steps/field';
import { EditorFrame, type EditorProps } from './frame';

export function NameEditor({ required, onSave }: EditorProps) {
  const customer = useAppSelector(selectCustomer);
  const [firstName, setFirstName] = useState(customer.firstName ?? '');
  const [lastName, setLastName] = useState(customer.lastName ?? '');
  return (
    <EditorFrame
      canSave={!required || Boolean(firstName && lastName)}
      onSave={() => onSave({ ...(firstName && { firstName }), ...(lastName && { lastName }) })}
    >
      <LabelledField
        autoComplete="given-name"
        autoFocus
        onChangeText={setFirstName}
        placeholder={strings('Profile.firstName')}
        value={firstName}
      />
      <LabelledField
        autoComplete="family-name"
        onChangeText={setLastName}
        placeholder={strings('Profile.lastName')}
        value={lastName}
      />
    </EditorFrame>
  );
}

/** A field whose name rises above the text as soon as there is one, and stays there while the rider types. */
function LabelledField({
  placeholder,
  onChangeText,
  ...props
}: TextInputProps & { placeholder: string; onChangeText(text: string): void }) {
  const [isTyping, setTyping] = useState(false);
  return (
    <View onBlur={() => setTyping(false)}>
      <Text style={[styles.label, { color: ink(Colors.colors.GRAY_700) }]}>
        {props.value || isTyping ? placeholder : ' '}
      </Text>
      <Field
        {...props}
        autoCapitalize="words"
        onChangeText={(text) => {
          setTyping(true);
          onChangeText(text);
        }}
        placeholder={placeholder}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  label: { marginBottom: 4, fontSize: 11, lineHeight: 14, fontWeight: '600', textTransform: 'uppercase' },
});
