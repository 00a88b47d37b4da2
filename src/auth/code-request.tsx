/*
 * The first of two steps in signing in with a code: the rider enters a phone number or an email
 * address, accepts the privacy text and asks for the code. Each screen keeps its input and
 * switches in local state, and derives from them whether the footer button is enabled. Pressing it
 * hides the keyboard and dispatches the request together with the id of the closest branch.
 * Progress comes back through the store.
 */
import { useState } from 'react';
import { TextInput, useWindowDimensions } from 'react-native';
import {
  selectClosestBranch,
  selectClosestTermsAndConditions,
  selectMainSettings,
} from '#/backend/auth/selectors';
import { isValidEmail, StatusBar } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { PhoneField } from '#/components/phone-field';
import { Colors } from '#/design/theming/legacy-palette';
import { createSignInWithEmailOTP, createSignInWithPhone } from '#/foundation/actions/auth';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { hideKeyboard } from '#/platform/keyboard';
import { Disclaimer, PrivacyConsent, TermsConsent } from './consents';
import { loginStyles } from './login-styles';

/**
 * Counts the characters of the string that PhoneField reports: five keep the button disabled, six
 * are enough.
 */
const MIN_NUMBER_LENGTH = 6;

/**
 * Calls useWindowDimensions, so it is bound by the rules of hooks; the styles follow when the
 * window changes its height.
 */
const useStyles = () => loginStyles(Colors.colors, useWindowDimensions().height);

export function PhoneRegistration() {
  const dispatch = useAppDispatch();
  const styles = useStyles();
  const { initialCountryPhone } = useAppSelector(selectMainSettings);
  // Stays undefined when there is no closest branch, and the request is then made without a branch
  // id.
  const branchId = useAppSelector(selectClosestBranch)?.id;
  const { inProgress } = useAppSelector(({ auth }) => auth.createSignInWithPhone);
  const [phoneNumber, setPhoneNumber] = useState('');
  const [isPrivacyAccepted, setIsPrivacyAccepted] = useState(false);
  // Both conditions must hold; switching the consent off again disables the button.
  const isReady = phoneNumber.length >= MIN_NUMBER_LENGTH && isPrivacyAccepted;

  const next = () => {
    hideKeyboard();
    dispatch(createSignInWithPhone({ phoneNumber, branchId }));
  };

  return (
    <FormScreen
      footer={
        <StatusBar
          lengthDots={2}
          active={1}
          disabled={!isReady || inProgress}
          inProgress={inProgress}
          press={next}
        />
      }
    >
      <Text style={styles.loginOptionsInputLabel}>{strings('Login.enterPhone')}</Text>
      <PhoneField
        autoFocus
        initialCountry={initialCountryPhone}
        label={strings('Login.enterPhone')}
        onChange={setPhoneNumber}
        placeholder={strings('Login.placeholderPhone')}
      />
      <Text style={styles.loginOptionsUsageText}>{strings('Login.phoneNumberUsage')}</Text>
      <PrivacyConsent value={isPrivacyAccepted} onValueChange={setIsPrivacyAccepted} />
      <Disclaimer />
    </FormScreen>
  );
}

export function EmailOTPRegistration() {
  const dispatch = useAppDispatch();
  const styles = useStyles();
  const { emailOTPTerms } = useAppSelector(({ auth }) => auth.settings.logins);
  const terms = useAppSelector(selectClosestTermsAndConditions);
  const branchId = useAppSelector(selectClosestBranch)?.id;
  const { inProgress } = useAppSelector(({ auth }) => auth.createSignInWithEmailOTP);
  const [text, setText] = useState('');
  const [isPrivacyAccepted, setIsPrivacyAccepted] = useState(false);
  const [areTermsAccepted, setAreTermsAccepted] = useState(false);
  // Terms are asked for only when the setting is on and there is an address to read them at. With
  // the setting on but no address, the switch is hidden and isReady doesn't wait for it.
  const asksForTerms = emailOTPTerms && Boolean(terms?.termsAndConditionsUrl);
  // Keyboards like to put a blank behind an address that they complete.
  const email = text.trim();
  const isReady = isValidEmail(email) && isPrivacyAccepted && (areTermsAccepted || !asksForTerms);

  const next = () => {
    // The button's disabled flag leaves progress out on this screen, so a second press during a
    // request is stopped here.
    if (inProgress) return;
    hideKeyboard();
    // The consent is sent only where it was asked for; spreading a false value adds no key at all.
    dispatch(createSignInWithEmailOTP({ email, branchId, ...(asksForTerms && { tncAccepted: true }) }));
  };

  return (
    <FormScreen
      footer={
        <StatusBar lengthDots={2} active={1} disabled={!isReady} inProgress={inProgress} press={next} />
      }
    >
      <Text style={styles.loginOptionsInputLabel}>{strings('Login.enterEmail')}</Text>
      <TextInput
        accessibilityLabel={strings('Login.enterEmail')}
        allowFontScaling={false}
        autoCapitalize="none"
        autoComplete="email"
        autoCorrect={false}
        autoFocus
        keyboardType="email-address"
        onChangeText={setText}
        placeholder={strings('Login.placeholderEmail')}
        placeholderTextColor={styles.emailOTPText.color}
        style={styles.emailOTPInputText}
        value={text}
      />
      <Text style={styles.loginOptionsUsageText}>{strings('Login.emailOTPUsage')}</Text>
      {asksForTerms && <TermsConsent value={areTermsAccepted} onValueChange={setAreTermsAccepted} />}
      <PrivacyConsent value={isPrivacyAccepted} onValueChange={setIsPrivacyAccepted} />
      <Disclaimer />
    </FormScreen>
  );
}

/**
 * Shared by both request screens, which have a close button that leads to the login options.
 */
const requestOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ title: 'Login.signUp', close: { onPress: () => navigation.navigate('LoginOptions') } });

export const phoneRegistrationNavigationOptions = requestOptions;
export const emailOTPRegistrationNavigationOptions = requestOptions;
