/*
 * Leads through two steps in one screen, first the address and then the password, with one action
 * behind both the footer button and the keyboard's key. The address and the eye's setting live
 * here, while the parent owns the password and decides through isComplete when the second step is
 * done. On the first step that action moves on; on the second it hands the address to the parent,
 * which does the signing in or up. Whatever the parent draws as children is mounted on the second
 * step only.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, TextInput, TouchableOpacity, View } from 'react-native';
import { AuthTestID, isValidEmail, placeholderColor, StatusBar, stylesForm } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ProgressBar, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { EMAIL_STATE, PASS_STATE, useStep } from './step';

interface SignUpFormProps {
  /** True for signing in to an account that exists, rather than for a new one. */
  login?: boolean;
  /** Whether the password and all consents are there. */
  isComplete: boolean;
  password: string;
  /**
   * Gets the text as typed: unlike the address, a password is not trimmed, so blanks count.
   */
  setPassword(password: string): void;
  inProgress: boolean;
  /**
   * Receives the trimmed address. It isn't called while inProgress is true.
   */
  onSubmit(email: string): void;
  /** Draws what stands below the password. */
  children(email: string): ReactNode;
}

/** Asks for e-mail address and password, one after the other. */
export function SignUpForm({
  login = false,
  isComplete,
  password,
  setPassword,
  inProgress,
  onSubmit,
  children,
}: SignUpFormProps) {
  const [step, setStep] = useStep();
  const stages = useAppSelector(calculateProgressBar);
  // Keeps the raw text, because trimming the input's own value would swallow a blank as the rider
  // types it.
  const [text, setText] = useState('');
  const [isPasswordShown, setIsPasswordShown] = useState(false);
  // Keyboards like to put a blank behind an address that they complete.
  const email = text.trim();
  const isFirst = step === EMAIL_STATE;
  // The address is checked on the first step only. From then on isComplete alone decides, so the
  // parent has to include all its conditions there.
  const isReady = isFirst ? isValidEmail(email) : isComplete;
  const { ACTIVE, GRAY_100 } = Colors.colors;
  const { inputTextNoBorder } = stylesForm(Colors.colors);

  // The footer is disabled while something is missing, but the keyboard's key still gets here, so
  // the check has to stand here as well. Looking at inProgress keeps a second press from
  // submitting twice.
  const next = () => {
    if (!isReady || inProgress) return;
    if (isFirst) setStep(PASS_STATE);
    else onSubmit(email);
  };

  // Both inputs spread this first and add their own properties. Since they sit in different
  // branches, changing the step mounts a new input, and autoFocus then moves the cursor there.
  const field = {
    allowFontScaling: false,
    autoCapitalize: 'none',
    autoCorrect: false,
    autoFocus: true,
    onSubmitEditing: next,
    placeholderTextColor: placeholderColor(),
  } as const;

  // On the first step submitBehavior="submit" reports the key without taking the focus away, so
  // the keyboard stays open when the address isn't valid yet.
  return (
    <FormScreen
      footer={
        <StatusBar
          lengthDots={2}
          active={isFirst ? 1 : 2}
          disabled={!isReady}
          inProgress={inProgress}
          press={next}
        />
      }
    >
      {!login && (
        <ProgressBar
          title={strings('Profile.profile')}
          state={1}
          length={stages}
          customProgressBar={styles.progress}
        />
      )}
      {isFirst ? (
        <View testID={AuthTestID.emailStep}>
          <Text style={[styles.label, { color: ink() }]}>{strings('Login.enterEmail')}</Text>
          <TextInput
            {...field}
            accessibilityLabel={strings('Login.enterEmail')}
            autoComplete="email"
            keyboardType="email-address"
            onChangeText={setText}
            placeholder={strings('SignUp.email')}
            returnKeyType="next"
            submitBehavior="submit"
            style={inputTextNoBorder}
            testID={AuthTestID.emailInput}
            value={text}
          />
          {!login && <Text style={styles.note}>{strings('SignUp.noSpam')}</Text>}
        </View>
      ) : (
        <>
          <Text style={[styles.label, { color: ink() }]}>{strings('Login.password')}</Text>
          <View style={styles.passwordRow}>
            <TextInput
              {...field}
              accessibilityLabel={strings('Login.password')}
              autoComplete={login ? 'current-password' : 'new-password'}
              onChangeText={setPassword}
              placeholder={strings(login ? 'SignUp.insert' : 'SignUp.password')}
              returnKeyType="done"
              secureTextEntry={!isPasswordShown}
              style={[inputTextNoBorder, styles.password]}
              testID={AuthTestID.passwordInput}
              value={password}
            />
            <TouchableOpacity
              accessibilityRole="switch"
              accessibilityLabel={strings('Login.password')}
              {...ariaState({ checked: isPasswordShown })}
              hitSlop={12}
              onPress={() => setIsPasswordShown(!isPasswordShown)}
            >
              <Icon name="eye" size={22} color={isPasswordShown ? ACTIVE : GRAY_100} />
            </TouchableOpacity>
          </View>
          {children(email)}
        </>
      )}
    </FormScreen>
  );
}

/**
 * The password input takes the room that the eye leaves; minWidth 0 lets it shrink rather than
 * push the eye out of the row.
 */
const styles = StyleSheet.create({
  progress: { paddingBottom: 24 },
  label: { marginBottom: 8, fontSize: 16, fontWeight: '500' },
  note: { marginTop: 12 },
  passwordRow: { flexDirection: 'row', alignItems: 'center' },
  password: { flex: 1, minWidth: 0 },
});
