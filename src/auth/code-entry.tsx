/*
 * Lets a rider type the code that was sent to a phone number or an email address, and signs in
 * with it. One shared form holds the typed code, the sending and the resending, while two thin
 * screens feed it the recipient and progress from the store and the actions for their channel. A
 * complete code is dispatched as soon as its last symbol is entered, and the footer button can
 * send it again. A resend goes through useResend, whose state and countdown decide whether the
 * link can be pressed and which hint stands below it.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { useRef, useState } from 'react';
import { type TextInput, TouchableOpacity, View } from 'react-native';
import { selectMainSettings } from '#/backend/auth/selectors';
import { BlinkingCursor, CodeField } from '#/components/code-field';
import { StatusBar } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import {
  codeResent,
  createSignInWithEmailOTPFail,
  createSignInWithPhoneFail,
  resendCode,
  resendCodeEmailOTP,
  signInWithEmailOTP,
  signInWithPhone,
} from '#/foundation/actions/auth';
import type { RouteName } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { styles as codeStyles } from './code-styles';
import { MAX_RESENDS, useResend } from './resend';

/**
 * The number of cells drawn and the length at which a code is sent, so the two can't drift apart.
 */
const CODE_LENGTH = 4;

interface VerificationCodeFormProps {
  /** The number or address to which the code went. */
  recipient: string;
  /**
   * While this is true, submit dispatches nothing, so a code isn't sent twice.
   */
  inProgress: boolean;
  /**
   * Only builds the action; the form dispatches it.
   */
  signIn(code: string): UnknownAction;
  /** Sends another code; rejects when none was sent. */
  resend(): Promise<unknown>;
}

function VerificationCodeForm({ recipient, inProgress, signIn, resend: request }: VerificationCodeFormProps) {
  const dispatch = useAppDispatch();
  const [code, setCode] = useState('');
  const field = useRef<TextInput>(null);
  // The callback turns the outcome of the request into a boolean: a rejection becomes false and
  // leaves the typed code alone, while success empties the field for the new code and gives true.
  const { state, resend, secondsLeft } = useResend(recipient, async () => {
    try {
      await request();
    } catch {
      return false;
    }
    // The field gets the focus: phones offer a code that arrives only to the field in use.
    setCode('');
    field.current?.focus();
    return true;
  });
  const { ACTIVE, GRAY_100 } = Colors.colors;
  const styles = codeStyles(Colors.colors);
  // Any state other than free both disables the link and greys it, so look and behaviour agree.
  const isFree = state === 'free';
  const resendColor = isFree ? ACTIVE : GRAY_100;

  // Takes the code as an argument because change calls it right after setCode, when the code of
  // this render is still the old one. With "123" nothing happens; "1234" is dispatched unless a
  // sign-in is already running.
  const submit = (entered: string) => {
    if (entered.length === CODE_LENGTH && !inProgress) dispatch(signIn(entered));
  };
  const change = (entered: string) => {
    setCode(entered);
    submit(entered);
  };

  return (
    <FormScreen
      footer={
        <StatusBar
          lengthDots={2}
          active={2}
          disabled={code.length < CODE_LENGTH}
          inProgress={inProgress}
          press={() => submit(code)}
        />
      }
    >
      <View style={styles.codeContainer}>
        {Boolean(recipient) && (
          <Text ellipsizeMode="middle" numberOfLines={1} style={styles.recipient}>
            {recipient}
          </Text>
        )}
        <Text style={styles.title}>{strings('Login.enterCode')}</Text>
        <CodeField
          ref={field}
          autoFocus
          label={strings('Login.enterCode')}
          length={CODE_LENGTH}
          onChange={change}
          renderCell={({ symbol, isFocused }) => (
            <View style={[styles.cellWrapper, isFocused && styles.isFocused]}>
              {isFocused && !symbol ? (
                <BlinkingCursor style={[styles.codeInput, styles.isFocused]} />
              ) : (
                <Text style={[styles.codeInput, isFocused && styles.isFocused]}>{symbol}</Text>
              )}
            </View>
          )}
          style={styles.codeWrapper}
          value={code}
        />
        <Text style={styles.description}>{strings('Login.codeDescription')}</Text>
        <TouchableOpacity
          accessibilityRole="button"
          disabled={!isFree}
          onPress={resend}
          style={styles.resendContainer}
        >
          <Icon name="rotate-ccw" size={15} color={resendColor} />
          <Text style={[styles.resendText, { color: resendColor }]}>{strings('Login.resendCode')}</Text>
        </TouchableOpacity>
        <View style={styles.resendTimerContainer}>
          {secondsLeft > 0 && (
            <Text style={styles.resendDescription}>
              {strings('Login.resendTimer', { seconds: secondsLeft })}
            </Text>
          )}
          {state === 'overdone' && (
            <Text style={styles.resendDescription}>
              {strings('Login.maxResend', { resendAttempts: MAX_RESENDS })}
            </Text>
          )}
        </View>
      </View>
    </FormScreen>
  );
}

/**
 * Signs in with the number kept in the store, the same one that is shown as the recipient and used
 * for the resend.
 */
export function VerificationCode() {
  const phoneNumber = useAppSelector(({ auth }) => auth.phoneNumber);
  const { inProgress } = useAppSelector(({ auth }) => auth.signInWithPhone);
  const { mainBranchId: branchId } = useAppSelector(selectMainSettings);
  // Gives the form a promise to await in place of a plain dispatch. A failed resend is told by the
  // same action as a failed request for the first code.
  const resend = usePromisifyAction({
    action: resendCode,
    success: codeResent,
    fail: createSignInWithPhoneFail,
  });
  return (
    <VerificationCodeForm
      recipient={phoneNumber}
      inProgress={inProgress}
      signIn={(code) => signInWithPhone(phoneNumber, code)}
      resend={() => resend({ phoneNumber, branchId })}
    />
  );
}

/**
 * The email twin of VerificationCode: it reads its own progress flag and its own failure action,
 * so the two channels don't disturb each other.
 */
export function VerificationCodeEmailOTP() {
  const email = useAppSelector(({ auth }) => auth.email);
  const { inProgress } = useAppSelector(({ auth }) => auth.signInWithEmailOTP);
  const { mainBranchId: branchId } = useAppSelector(selectMainSettings);
  const resend = usePromisifyAction({
    action: resendCodeEmailOTP,
    success: codeResent,
    fail: createSignInWithEmailOTPFail,
  });
  return (
    <VerificationCodeForm
      recipient={email}
      inProgress={inProgress}
      signIn={(code) => signInWithEmailOTP(email, code)}
      resend={() => resend({ email, branchId })}
    />
  );
}

/**
 * Builds the header options for a code screen. Back goes to the named request screen, where the
 * number or address can be corrected, and close goes to the login options.
 */
const entryOptions =
  (request: RouteName) =>
  ({ navigation }: ScreenProps) =>
    screenHeader({
      title: 'Login.signUp',
      back: { onPress: () => navigation.navigate(request) },
      close: { onPress: () => navigation.navigate('LoginOptions') },
    });

export const verificationCodeNavigationOptions = entryOptions('PhoneRegistration');
export const verificationCodeEmailOTPNavigationOptions = entryOptions('EmailOTPRegistration');
