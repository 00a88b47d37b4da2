/*
 * Offers the ways to sign in that the settings allow, under a welcome picture. waysToSignIn
 * reduces the login settings to one main entry, an optional button for the others and an
 * introduction; the screen draws these, and each choice leads to another screen. If neither an
 * entry nor others are left, an error text and the support address take their place. Where the
 * environment allows it, a button in the header opens the sheet for switching the tenant, whose
 * open state is kept here.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useLayoutEffect, useState } from 'react';
import { Image, ImageBackground, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { AuthTestID } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { Theme } from '#/components/legacy/header-theme';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { CallingCode, readCountry } from '#/components/phone-field';
import { getImage, Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { Env } from '#/foundation/device/env';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { LeftToRight } from '#/platform/locales';
import { ButtonAuth, ButtonOpenSocialLogin } from './buttons';
import { LightStatusBar } from './light-status-bar';
import { loginStyles } from './login-styles';
import { waysToSignIn } from './sign-in-methods';
import { SwitchTenantBottomSheet } from './tenant-switch';

/** The ways to sign in, for visitors who do something that needs an account. */
export function LoginOptionsScreen() {
  const navigation = useAppNavigation();
  const { height } = useWindowDimensions();
  const settings = useAppSelector(({ auth }) => auth.settings);
  const [isSwitchOpen, setIsSwitchOpen] = useState(false);
  const styles = loginStyles(Colors.colors, height);
  const { welcomeText, welcomeImage } = settings['screens.login'];
  const ways = waysToSignIn(settings.logins);
  // One way is enough: with only social login there is no main entry, yet the usual introduction
  // is shown and not the error.
  const hasWay = Boolean(ways.entry || ways.others);

  // The button stands in the header, which takes all touches at the upper edge.
  useLayoutEffect(() => {
    // Without the switcher the header is left as it is. A layout effect runs before the screen is
    // painted, so the button doesn't appear late.
    if (!Env.TENANT_SWITCHER_ENABLED) return;
    navigation.setOptions({ headerLeft: () => <TenantButton onPress={() => setIsSwitchOpen(true)} /> });
  }, [navigation]);

  // Keyed by the value of ways.entry, so a new kind of entry needs a key here. They are functions
  // so that only the chosen one is built.
  const entries = {
    // Looks like an input but is a button: the address is typed on the next screen, so no keyboard
    // opens here.
    emailCode: () => (
      <TouchableOpacity
        accessibilityRole="button"
        onPress={() => navigation.navigate('EmailOTPRegistration')}
      >
        <Text style={styles.loginOptionsInputLabel}>{strings('Login.enterEmail')}</Text>
        <View style={styles.loginOptionsInput}>
          <Text style={styles.emailOTPText}>{strings('Login.placeholderEmail')}</Text>
        </View>
      </TouchableOpacity>
    ),
    // Like the email entry, this only imitates a field. Calling code and placeholder stay left to
    // right in every language, since phone numbers are written that way.
    phone: () => (
      <TouchableOpacity accessibilityRole="button" onPress={() => navigation.navigate('PhoneRegistration')}>
        <Text style={styles.loginOptionsInputLabel}>{strings('Login.enterPhone')}</Text>
        <LeftToRight style={styles.loginOptionsInput}>
          <CallingCode country={readCountry(settings['app.main'].initialCountryPhone)} />
          <Text numberOfLines={1} style={styles.placeholderPhone}>
            {strings('Login.placeholderPhone')}
          </Text>
        </LeftToRight>
      </TouchableOpacity>
    ),
    // The only entry with two targets. Log in gets its own container and text styles to set it
    // apart, while sign up keeps the default look of ButtonAuth.
    password: () => (
      <View style={styles.authButtonsWrapper}>
        <ButtonAuth
          text={strings('Login.login')}
          onPress={() => navigation.navigate('Login')}
          containerStyle={styles.loginButton}
          textStyle={styles.loginButtonText}
          testID={AuthTestID.loginButton}
        />
        <ButtonAuth
          text={strings('Login.signUp')}
          onPress={() => navigation.navigate('SignUp')}
          testID={AuthTestID.signUpButton}
        />
      </View>
    ),
  };

  return (
    <View style={styles.container}>
      <LightStatusBar />
      <ImageBackground
        source={Images.loginBackground}
        resizeMode="cover"
        style={styles.imageContainer}
        imageStyle={styles.image}
      >
        <View style={styles.imageBackground}>
          {welcomeText && (
            <Text accessibilityRole="header" style={styles.headline} testID={AuthTestID.welcomeTitle}>
              {strings('Profile.welcomeTo')}
            </Text>
          )}
          {Boolean(welcomeImage) && (
            <Image source={getImage(welcomeImage)} resizeMode="contain" style={styles.logo} />
          )}
          <Text style={styles.contentText}>{strings(hasWay ? ways.intro : 'Alert.somethingWentWrong')}</Text>
        </View>
      </ImageBackground>
      <View style={styles.form}>
        {ways.entry && <View style={styles.contentWrapper}>{entries[ways.entry]()}</View>}
        {ways.others && <ButtonOpenSocialLogin onPress={() => navigation.navigate('SocialLogin')} />}
        {!hasWay && (
          <Text style={styles.loginOptionsInputLabel}>
            {strings('Alert.contactSupport', { email: settings['support.methods'].email })}
          </Text>
        )}
      </View>
      <SwitchTenantBottomSheet isOpen={isSwitchOpen} onClose={() => setIsSwitchOpen(false)} />
    </View>
  );
}

/**
 * Drawn by the navigator in the header, outside the tree of the screen, so it reaches the sheet
 * only through the handler it is given.
 */
function TenantButton({ onPress }: { onPress(): void }) {
  // The 0 takes the place of the window's height, so styles used here must not depend on it. The
  // same goes for the close button below.
  const styles = loginStyles(Colors.colors, 0);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel="Switch tenant"
      hitSlop={9}
      onPress={onPress}
      style={styles.switchTenantLabelContainer}
    >
      <Text style={styles.switchTenantLabel}>T</Text>
    </TouchableOpacity>
  );
}

/**
 * The header is transparent and lies over the content, which lets the picture reach the upper edge
 * of the screen.
 */
export const loginOptionsNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  headerShown: true,
  headerTransparent: true,
  headerStyle: { backgroundColor: 'transparent' },
  // Closing leads to the map by name and not one step back, so it ends there from wherever the
  // visitor came.
  headerRight: () => (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('PointsOfInterest.close')}
      hitSlop={9}
      onPress={() => navigation.navigate('Map')}
      style={[Theme(Colors.colors).headerBackButton, loginStyles(Colors.colors, 0).headerRightButton]}
    >
      <View style={Theme(Colors.colors).plusIconContainer}>
        <Icon name="plus" size={22} color={ink()} />
      </View>
    </TouchableOpacity>
  ),
});
