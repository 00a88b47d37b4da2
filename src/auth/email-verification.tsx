/*
 * Tells a new rider to confirm the email address, and offers to send the mail again or go on to
 * the login form. The address arrives as a route parameter, and a resend sends it along with a
 * signature made from it. Success and failure are both told in an alert, and the rider stays on
 * the screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { resendVerificationEmailApi } from '#/backend/endpoints';
import { AuthTestID } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { Text, Title } from '#/components/legacy';
import { Button } from '#/components/legacy/app-button';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { generateSignatureHash } from '#/foundation/device/signing';
import { explainFailure } from '#/foundation/failure/error-alert';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';

/**
 * Adds this route to the shared table of parameters, so that navigating here is type-checked. The
 * parameters may be left out altogether.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    SignUpEmailVerification: { email?: string } | undefined;
  }
}

interface SignUpEmailVerificationProps {
  route: RouteOf<'SignUpEmailVerification'>;
}

/** Says that the account waits until the rider has followed the link in the operator's mail. */
export function SignUpEmailVerification({ route }: SignUpEmailVerificationProps) {
  // Both the parameters and the address in them are optional; the fallback keeps email a string
  // for the signature.
  const email = route.params?.email ?? '';
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const [inProgress, setInProgress] = useState(false);
  const { BACKGROUND, GRAY_700 } = Colors.colors;

  // The progress flag is raised before the request and lowered in finally, so the button recovers
  // after a failure as well.
  const resendEmail = async () => {
    setInProgress(true);
    try {
      // The signature is made from the very string that is sent; changing one without the other
      // would make them disagree.
      await resendVerificationEmailApi({ email, ...generateSignatureHash(email) });
      showAlert({ title: strings('Login.emailSent'), message: strings('Login.emailSentDescription') });
    } catch (error) {
      explainFailure(error);
    } finally {
      setInProgress(false);
    }
  };

  // Two steps, so that the login options lie beneath the login form and going back from it leads
  // to them. The order matters.
  const goToLogin = () => {
    navigation.navigate('LoginOptions');
    navigation.navigate('Login');
  };

  // The inset is added to the usual margin: with an inset of 34 the lower button stands 64 above
  // the edge.
  return (
    <View style={[styles.screen, { backgroundColor: BACKGROUND, paddingBottom: 30 + bottom }]}>
      <View style={styles.middle}>
        <Icon name="mail" size={50} color={ink()} />
        <Title accessibilityRole="header" style={styles.title} testID={AuthTestID.verifyEmailTitle}>
          {strings('Login.verifyEmail')}
        </Title>
        <Text style={[styles.text, { color: ink(GRAY_700) }]}>{strings('Login.verifyEmailDescription')}</Text>
        <Button
          buttonStyle="SUBTLE"
          text={strings('Login.resendEmail')}
          inProgress={inProgress}
          onPress={resendEmail}
          testID={AuthTestID.resendEmailButton}
        />
      </View>
      <Button
        buttonStyle="SUBTLE"
        text={strings('Login.goToLogin')}
        onPress={goToLogin}
        testID={AuthTestID.goToLoginButton}
      />
    </View>
  );
}

export const signUpEmailVerificationNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ title: 'Login.signUp', back: { onPress: () => navigation.goBack() } });

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: 30 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
  title: { fontSize: 22, lineHeight: 28, textAlign: 'center' },
  text: { marginBottom: 8, fontSize: 16, lineHeight: 24, textAlign: 'center' },
});
