/*
 * Signs a rider in to an existing account, and supplies the header for that screen. The password
 * lives here, while SignUpForm keeps the address and hands it over when the form is submitted or
 * the link below the password is drawn. The step stands in the route's parameters, which lets the
 * header lead back without knowing the form.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useState } from 'react';
import { StyleSheet, TouchableOpacity } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { forgotPasswordUser, loginUser } from '#/foundation/actions/auth';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { SignUpForm } from './sign-up-form';
import { useIsSigningIn } from './signing-in';
import { EMAIL_STATE, PASS_STATE, type StepParams } from './step';

export function LoginScreen() {
  const dispatch = useAppDispatch();
  const isSigningIn = useIsSigningIn();
  // It is held above the form, so it outlives the password input, which goes when the rider steps
  // back to the address.
  const [password, setPassword] = useState('');
  const { ACTIVE } = Colors.colors;
  // Any password that isn't empty will do here. The rules for new passwords aren't applied.
  return (
    <SignUpForm
      login
      isComplete={password !== ''}
      password={password}
      setPassword={setPassword}
      inProgress={isSigningIn}
      onSubmit={(email) => dispatch(loginUser({ email, password }))}
    >
      {(email) => (
        <TouchableOpacity
          accessibilityRole="button"
          onPress={() => dispatch(forgotPasswordUser({ email }))}
          style={styles.forgotten}
        >
          <Icon name="locked" size={16} color={ACTIVE} />
          <Text style={{ color: ACTIVE }}>{strings('SignUp.forgotPass')}</Text>
        </TouchableOpacity>
      )}
    </SignUpForm>
  );
}

/** Leads back from the password to the address, in the same screen. */
export const backToEmail = ({ navigation, route }: ScreenProps<StepParams>, testID?: string) =>
  route.params?.stateSignUp === PASS_STATE
    ? { onPress: () => navigation.setParams({ stateSignUp: EMAIL_STATE }), testID }
    : undefined;

/**
 * On the address step backToEmail gives undefined, so the header gets no back action and only
 * closing is left.
 */
export const loginNavigationOptions = (screen: ScreenProps<StepParams>): NativeStackNavigationOptions =>
  screenHeader({
    title: 'Login.headerTitle',
    back: backToEmail(screen),
    close: { onPress: () => screen.navigation.goBack() },
  });

/**
 * Aligning to the start keeps the touch area as wide as its content instead of the whole form.
 */
const styles = StyleSheet.create({
  forgotten: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, alignSelf: 'flex-start' },
});
