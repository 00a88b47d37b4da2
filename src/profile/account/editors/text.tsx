import { useState } from 'react';
import type { TextInputProps } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { extra } from '#/foundation/values';
import { Field } from '#/onboarding/steps/field';
import { EditorFrame, type EditorProps } from './frame';

const keyboards: Record<string, TextInputProps> = {
  email: { autoCapitalize: 'none', autoComplete: 'email', keyboardType: 'email-address' },
  postcode: { autoCapitalize: 'characters', autoComplete: 'postal-code' },
  street: { autoCapitalize: 'words' },
  city: { autoCapitalize: 'words' },
};

export function TextEditor({ field, label, required, onSave }: EditorProps) {
  const stored = extra(useAppSelector(selectCustomer), field);
  const [text, setText] = useState(typeof stored === 'string' ? stored : '');
  const canSave = Boolean(text) || !required;
  const save = () => onSave({ [field]: text });
  return (
    <EditorFrame canSave={canSave} onSave={save}>
      <Field
        {...keyboards[field]}
        autoFocus
        onChangeText={setText}
        onSubmitEditing={() => canSave && save()}
        placeholder={label}
        returnKeyType="done"
        testID="profile-field-input"
        value={text}
      />
    </EditorFrame>
  );
}
