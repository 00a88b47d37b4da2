import { useState } from 'react';
import { selectCustomer } from '#/backend/auth/selectors';
import { isValidEmail } from '#/components/forms';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { Field } from './field';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

export function Email() {
  const customer = useAppSelector(selectCustomer);
  const [text, setText] = useState(customer.email ?? '');
  const { save, isSaving } = useSaveStep();
  // Keyboards like to put a blank behind an address that they complete.
  const email = text.trim();
  const isReady = isValidEmail(email, { arabicDomains: true });
  const next = () => {
    if (isReady) save({ email });
  };
  return (
    <ProfileStep question={strings('Login.enterEmail')} isReady={isReady} isSaving={isSaving} onNext={next}>
      <Field
        accessibilityLabel={strings('Login.enterEmail')}
        autoCapitalize="none"
        autoComplete="email"
        autoFocus
        editable={!isSaving}
        keyboardType="email-address"
        onChangeText={setText}
        onSubmitEditing={next}
        placeholder={strings('Login.email')}
        returnKeyType="done"
        value={text}
      />
    </ProfileStep>
  );
}

export const emailNavigationOptions = profileStepNavigationOptions;
