/*
 * Creates a new account from an address, a password, the consent to the privacy terms and the
 * chosen newsletters. SignUpForm runs the two steps and owns the address; all the rest is state of
 * this screen, because the controls below the password are unmounted when the rider goes back.
 * Submitting needs a good password and the consent, whereas newsletters are optional.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { selectMainSettings } from '#/backend/auth/selectors';
import { AuthTestID } from '#/components/forms';
import { Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { signUpCustomer } from '#/foundation/actions/auth';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { Disclaimer, PrivacyConsent } from './consents';
import { backToEmail } from './login';
import { type NewsletterChoices, NewsletterOptions } from './newsletter-options';
import { checkPassword, isGoodPassword, MIN_CHARACTERS } from './password';
import { SignUpForm } from './sign-up-form';
import { useIsSigningIn } from './signing-in';
import type { StepParams } from './step';

export function SignUpScreen() {
  const dispatch = useAppDispatch();
  // Watched beside the sign-up itself, so the form also stays locked while a sign-in is under way.
  const isSigningIn = useIsSigningIn();
  const isSigningUp = useAppSelector(({ auth }) => auth.signUpCustomer.inProgress);
  const { mainBranchId: branchId } = useAppSelector(selectMainSettings);
  const [password, setPassword] = useState('');
  const [isPrivacyAccepted, setIsPrivacyAccepted] = useState(false);
  // Undefined until NewsletterOptions first appears and reports what its switches show. From then
  // on it is an object, perhaps an empty one, and goes back in as preselect. A rider who switched
  // everything off, went back to the address and returned thus finds everything still off, not the
  // operator's proposal.
  const [newsletterOptions, setNewsletterOptions] = useState<NewsletterChoices>();
  return (
    <SignUpForm
      isComplete={isGoodPassword(password) && isPrivacyAccepted}
      password={password}
      setPassword={setPassword}
      inProgress={isSigningUp || isSigningIn}
      onSubmit={(email) => dispatch(signUpCustomer({ email, password, branchId, newsletterOptions }))}
    >
      {() => (
        <>
          <PasswordHints password={password} />
          <PrivacyConsent
            value={isPrivacyAccepted}
            onValueChange={setIsPrivacyAccepted}
            testID={AuthTestID.privacySwitch}
          />
          <NewsletterOptions onChange={setNewsletterOptions} preselect={newsletterOptions} />
          <Disclaimer />
        </>
      )}
    </SignUpForm>
  );
}

/** Shows each thing that the password needs, in red until it is there and then in green. */
function PasswordHints({ password }: { password: string }) {
  const { DANGER, GRAY, SUCCESS } = Colors.colors;
  // The same check stands behind isGoodPassword, so hints and submitting can't disagree about a
  // rule.
  const { hasEightChars, hasLowerCase, hasNumber, hasUpperCase } = checkPassword(password);
  const need = (isMet: boolean, text: string) => (
    <Text style={[styles.hints, { color: isMet ? SUCCESS : DANGER }]}>{text}</Text>
  );
  // Riders who write from right to left hear of capitals only when nothing else is missing: their scripts
  // know none.
  const asksForCapitals = !isRtlSet() || (hasNumber && hasEightChars);
  // Hiding the hints on capitals doesn't lift the rule. With a right-to-left layout "1234567"
  // shows just the number and the length; one more digit meets both, and the hints on upper and
  // lower case appear in red, since isGoodPassword still asks for them.
  return (
    <Text style={[styles.hints, { color: GRAY }]}>
      {strings('SignUp.passwordNote')}{' '}
      {asksForCapitals && need(hasUpperCase, `${strings('SignUp.oneUpperCase')}, `)}
      {asksForCapitals && need(hasLowerCase, `${strings('SignUp.oneLowerCase')}, `)}
      {need(hasNumber, strings('SignUp.oneNumber'))} {strings('SignUp.and')}{' '}
      {need(hasEightChars, `${strings('SignUp.minCharacters', { minCharacters: MIN_CHARACTERS })}.`)}
    </Text>
  );
}

/**
 * Takes the way back from the login screen, as both screens keep their step under the same route
 * parameter, and adds the test IDs.
 */
export const signUpNavigationOptions = (screen: ScreenProps<StepParams>): NativeStackNavigationOptions =>
  screenHeader({
    title: 'Login.signUp',
    back: backToEmail(screen, AuthTestID.signUpBackButton),
    close: { onPress: () => screen.navigation.goBack(), testID: AuthTestID.signUpCloseButton },
  });

const styles = StyleSheet.create({ hints: { marginVertical: 12, fontSize: 14, lineHeight: 20 } });
