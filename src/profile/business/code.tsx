import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { styles as codeStyles } from '#/auth/code-styles';
import { BlinkingCursor, CodeField } from '#/components/code-field';
import { Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { FormFrame } from '../form-frame';
import type { BusinessParams } from './header';
import { joinBusiness } from './state';

interface CodeParams extends BusinessParams {
  /** The rider is on the way from the sign-up to the first ride. */
  onboarding?: boolean;
  step?: OnboardingStep;
  /** The code from a link that a colleague has sent. */
  code?: string | null;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    BusinessCode: CodeParams | undefined;
  }
}

export const BusinessCodeTestID = createTestIDFactory('business-code', { screen: 'screen' });

const CODE_LENGTH = 6;

/** The screen on which riders join their company with the code that its account has. */
export function BusinessCode() {
  const { onboarding, code: linkedCode } = useRoute('BusinessCode').params ?? {};
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const [code, setCode] = useState('');

  const navigateToWallet = () => {
    if (onboarding) dispatch(redirection());
    else navigation.navigate('Payment');
  };
  const join = (entered: string) => dispatch(joinBusiness({ code: entered, navigateToWallet }));

  // Each link counts once, or every return to the app would join again.
  useEffect(() => {
    if (typeof linkedCode !== 'string' || !linkedCode) return;
    const entered = linkedCode.toUpperCase();
    setCode(entered);
    navigation.setParams({ code: null });
    // Anybody can send such a link, and the company reads who wants to join.
    showAlert({
      title: strings('BusinessAccount.joinExistingBusiness'),
      message: strings('BusinessAccount.joinByLink'),
      buttons: [
        { text: strings('Bookings.alertNO'), style: 'cancel' },
        { text: strings('Bookings.alertYES'), onPress: () => join(entered) },
      ],
    });
  }, [linkedCode]);

  const styles = codeStyles(Colors.colors);
  return (
    <FormFrame
      button={strings('BusinessAccount.next')}
      isReady={code.length >= CODE_LENGTH}
      onPress={() => join(code)}
      testID={BusinessCodeTestID.screen}
    >
      <Title accessibilityRole="header" style={[own.title, { color: ink() }]}>
        {strings('BusinessAccount.accountCode')}
      </Title>
      <CodeField
        autoFocus
        hasLetters
        label={strings('BusinessAccount.accountCode')}
        length={CODE_LENGTH}
        onChange={setCode}
        renderCell={({ symbol, isFocused }) => (
          <View style={[styles.cellWrapper, own.cell, isFocused && styles.isFocused]}>
            {isFocused && !symbol ? (
              <BlinkingCursor style={[styles.codeInput, styles.isFocused]} />
            ) : (
              <Text style={[styles.codeInput, own.symbol, isFocused && [styles.isFocused, own.current]]}>
                {symbol}
              </Text>
            )}
          </View>
        )}
        style={own.cells}
        value={code}
      />
      <Text style={styles.businessCodeDesc}>{strings('BusinessAccount.businessCodeDesc')}</Text>
    </FormFrame>
  );
}

export const businessCodeNavigationOptions = ({ navigation, route }: ScreenProps<CodeParams>) =>
  screenHeader({
    back: {
      onPress: () => (route.params?.onboarding ? navigation.navigate('Map') : navigation.goBack()),
    },
  });

const own = StyleSheet.create({
  title: { fontSize: 20, fontWeight: '500', lineHeight: 26 },
  /** The cells are narrow enough for six beside each other on the smallest phone. */
  cells: { gap: 8, marginVertical: 24, alignSelf: 'center' },
  cell: { width: 36 },
  symbol: { fontSize: 22 },
  current: { fontSize: 25 },
});
