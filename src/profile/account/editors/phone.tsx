import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { PhoneField } from '#/components/phone-field';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { EditorFrame, type EditorProps } from './frame';

export function PhoneEditor({ label, required, onSave }: EditorProps) {
  const stored = useAppSelector(selectCustomer).phone ?? '';
  const { initialCountryPhone } = useAppSelector(selectMainSettings);
  const [phone, setPhone] = useState(stored);
  const canSave = Boolean(phone) || !required;
  const { GRAY, PRIMARY } = Colors.colors;
  return (
    <EditorFrame canSave={canSave} onSave={() => onSave({ phone })}>
      <View style={[styles.frame, { borderColor: canSave ? GRAY : PRIMARY }]}>
        <PhoneField
          autoFocus
          initialCountry={initialCountryPhone}
          initialValue={stored}
          label={label}
          onChange={setPhone}
          testID="profile-phone-input"
        />
      </View>
    </EditorFrame>
  );
}

const styles = StyleSheet.create({ frame: { paddingHorizontal: 14, borderWidth: 1, borderRadius: 8 } });
