import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { isValidEmail, stylesHeadings } from '#/components/forms';
import { Text, Title } from '#/components/legacy';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { Field } from '#/onboarding/steps/field';
import { showAlert } from '#/platform/alert';
import { FormFrame } from '../form-frame';
import { businessHeader } from './header';
import { createBusiness } from './state';

/** The screen that founds a company's account: its owner gets the receipts at this address. */
export function BusinessProfile() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const isFounding = useAppSelector(({ business }) => business.createBusiness.inProgress);
  const [email, setEmail] = useState('');
  useBackButton(() => navigation.goBack());

  const submitEmail = () => {
    if (isValidEmail(email)) {
      dispatch(createBusiness({ email }));
      return;
    }
    showAlert({
      title: strings('BusinessAccount.businessEmailErrorTitle'),
      message: strings('BusinessAccount.businessEmailValidationError'),
    });
  };

  const { HeadingThree, paragraph } = stylesHeadings(Colors.colors);
  return (
    <FormFrame button={strings('BusinessAccount.next')} isBusy={isFounding} onPress={submitEmail}>
      <Title style={[HeadingThree, styles.label]}>{strings('BusinessAccount.businessEmail')}</Title>
      <Field
        accessibilityLabel={strings('BusinessAccount.businessEmail')}
        autoCapitalize="none"
        autoComplete="email"
        autoFocus
        keyboardType="email-address"
        onChangeText={setEmail}
        onSubmitEditing={submitEmail}
        placeholder={strings('SignUp.email')}
        returnKeyType="next"
        value={email}
      />
      <Text style={paragraph}>{strings('BusinessAccount.businessReceipts')}</Text>
    </FormFrame>
  );
}

export const businessProfileNavigationOptions = businessHeader({
  title: 'BusinessAccount.businessProfile',
  back: 'Business',
  canClose: true,
});

const styles = StyleSheet.create({ label: { marginBottom: 12 } });
