/*
 * Offers sign-in through the providers that the settings allow, and a way to the password screen
 * where the phone number comes first. A tap starts a store action wrapped in a promise, and the
 * screen shows a spinner in place of the buttons until that promise settles. A sign-in known to
 * the store keeps the spinner up as well, whoever started it. Below the buttons stands the note on
 * privacy, with a link if the operator has set one.
 */
import { useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  ScrollView,
  StyleSheet,
  TouchableOpacity,
  View,
} from 'react-native';
import { selectClosestTermsAndConditions } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { loginFacebook, loginGoogle, loginUserFail, loginUserSuccess } from '#/foundation/actions/auth';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { openLink } from '#/platform/links';
import { waysToSignIn } from './sign-in-methods';
import { useIsSigningIn } from './signing-in';

/** The wait for a provider is long: riders may have to look for their password on its page. */
const outcome = { success: loginUserSuccess, fail: loginUserFail, timeout: 10 * 60_000 };

export function SocialLogin() {
  const navigation = useAppNavigation();
  // The provider flags already include whether the platform can do it, so a button that shows
  // needs no further check.
  const { google, facebook, passwordAside } = waysToSignIn(
    useAppSelector(({ auth }) => auth.settings.logins),
  );
  const isSigningIn = useIsSigningIn();
  // Covers the time at the provider, which the store's own flags may not. Both are needed: once
  // the promise settles this turns false, and isSigningIn holds the spinner until the signed-in
  // screens show.
  const [isAtProvider, setIsAtProvider] = useState(false);
  // Settles with the actions named in outcome, or after 10 * 60,000 milliseconds, which is ten
  // minutes.
  const askGoogle = usePromisifyAction({ action: loginGoogle, ...outcome });
  const askFacebook = usePromisifyAction({ action: loginFacebook, ...outcome });
  const { BACKGROUND, PRIMARY } = Colors.colors;

  // Takes the wrapped action as a parameter, so both providers share the same waiting and
  // clean-up.
  const signIn = async (ask: () => Promise<unknown>) => {
    setIsAtProvider(true);
    // A failure needs no word here: why the operator refused has been said, and a rider who changed their
    // mind knows it.
    await ask().catch(() => {});
    // Reached after a failure too, because the catch above swallows it. Without that the spinner
    // would stay and the rider couldn't try another way.
    setIsAtProvider(false);
  };

  // Replacing the whole list, rather than disabling it, leaves no button to start a second sign-in
  // with.
  if (isAtProvider || isSigningIn) {
    return (
      <View style={[styles.screen, styles.waiting, { backgroundColor: BACKGROUND }]}>
        <ActivityIndicator size="large" color={PRIMARY} />
        <Text style={styles.waitingText}>{strings('Login.signInInProgress')}</Text>
      </View>
    );
  }
  return (
    <ScrollView
      contentContainerStyle={styles.content}
      style={[styles.screen, { backgroundColor: BACKGROUND }]}
    >
      {google && (
        <ButtonSocialLogin
          text={strings('Login.google')}
          logo={Images.googleLogo}
          onPress={() => signIn(askGoogle)}
        />
      )}
      {facebook && (
        <ButtonSocialLogin
          text={strings('Login.facebook')}
          logo={Images.facebookLogo}
          onPress={() => signIn(askFacebook)}
        />
      )}
      {passwordAside && (
        <ButtonSocialLogin
          text={strings('Login.emailLogin')}
          icon="mail"
          onPress={() => navigation.navigate('Login')}
        />
      )}
      <Agreement />
    </ScrollView>
  );
}

interface ButtonSocialLoginProps {
  text: string;
  onPress(): void;
  /**
   * Providers bring a picture and the password button an icon by name. Both are optional, and if
   * both were given, both would be drawn.
   */
  logo?: ImageSourcePropType;
  icon?: string;
}

function ButtonSocialLogin({ text, onPress, logo, icon }: ButtonSocialLoginProps) {
  const { BLACK, WHITE } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.button, { backgroundColor: WHITE }]}
    >
      {logo && <Image source={logo} style={styles.logo} />}
      {icon && <Icon name={icon} size={18} color={BLACK} />}
      <Text style={[styles.buttonText, { color: BLACK }]}>{text}</Text>
    </TouchableOpacity>
  );
}

function Agreement() {
  // The fallback to an empty object covers a selector that finds no terms; text and address are
  // then undefined.
  const { privacyGuidelinesText: text, privacyGuidelinesUrl: url } =
    useAppSelector(selectClosestTermsAndConditions) ?? {};
  // Catching the error here keeps a link that can't be opened from ending as an unhandled
  // rejection. The rider sees no message, just the console gets one.
  const open = (address: string) =>
    openLink(address).catch((error) => console.warn('The guidelines could not be opened', error));
  // The link needs both an address and a text. If either is missing or empty, the translated words
  // stand there as plain text, so the sentence still ends properly.
  return (
    <Text style={[styles.agreement, { color: ink() }]}>
      {strings('Login.signInAgree')}{' '}
      {url && text ? (
        <Text accessibilityRole="link" onPress={() => open(url)} style={{ color: Colors.colors.ACTIVE }}>
          {text}
        </Text>
      ) : (
        strings('Terms.Privacy')
      )}
    </Text>
  );
}

/**
 * There is no step to go back to on this screen, so the header gets a close action only.
 */
export const socialLoginNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ title: 'Login.socialLoginTitle', close: { onPress: () => navigation.goBack() } });

/**
 * The button's shadow is given twice: the shadow properties draw it on iOS, elevation on Android.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  waiting: { alignItems: 'center', justifyContent: 'center', gap: 16 },
  waitingText: { fontSize: 16 },
  content: { padding: 30, gap: 16 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    height: 52,
    borderRadius: 8,
    shadowColor: '#000',
    shadowOpacity: 0.12,
    shadowRadius: 5,
    shadowOffset: { width: 0, height: 1 },
    elevation: 2,
  },
  logo: { width: 18, height: 18 },
  buttonText: { fontSize: 16, fontWeight: '600' },
  agreement: { marginTop: 8, fontSize: 13, lineHeight: 18, textAlign: 'center' },
});
