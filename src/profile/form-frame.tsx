/*
 * Lays out a form's fields with a single submit button in the footer, inside a view that pads
 * itself by the keyboard's height. The caller keeps the form's state and tells when the button may
 * be pressed and when it is at work.
 */
import { useHeaderHeight } from '@react-navigation/elements';
import type { ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { FormScreen } from '#/components/forms/form-screen';
import { ButtonSubmit, ScreenSafeArea } from '#/components/legacy';

interface FormFrameProps {
  button: string;
  /**
   * Counts as true when left out, so a form without checks can be sent at once.
   */
  isReady?: boolean;
  isBusy?: boolean;
  onPress(): void;
  children: ReactNode;
  testID?: string;
}

/** A form with its button, which stays above the keyboard. */
export const FormFrame = ({ button, isReady = true, isBusy, onPress, children, testID }: FormFrameProps) => (
  <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={useHeaderHeight()} style={styles.whole}>
    <FormScreen
      testID={testID}
      footer={
        <ScreenSafeArea style={styles.footer}>
          <ButtonSubmit text={button} call={onPress} disabled={!isReady} inProgress={isBusy} />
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
