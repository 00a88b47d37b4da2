import { useHeaderHeight } from '@react-navigation/elements';
import type { ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { FormScreen } from '#/components/forms/form-screen';
import { ButtonSubmit, ScreenSafeArea } from '#/components/legacy';
import type { CustomerEdit } from '#/foundation/actions/auth';
import { strings } from '#/foundation/translations';

export interface EditorProps {
  field: string;
  /** The field's name, as the profile shows it. */
  label: string;
  required: boolean;
  onSave(changes: CustomerEdit): void;
}

interface FrameProps {
  canSave: boolean;
  onSave(): void;
  children: ReactNode;
}

/** What is edited, with "Save" below it and above the keyboard. */
export const EditorFrame = ({ canSave, onSave, children }: FrameProps) => (
  <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={useHeaderHeight()} style={styles.whole}>
    <FormScreen
      footer={
        <ScreenSafeArea style={styles.footer}>
          <ButtonSubmit text={strings('Profile.save')} call={onSave} disabled={!canSave} />
        </ScreenSafeArea>
      }
    >
      {children}
    </FormScreen>
  </KeyboardAvoidingView>
);

const styles = StyleSheet.create({
  whole: { flex: 1 },
  footer: { paddingHorizontal: 30, paddingTop: 12 },
});
