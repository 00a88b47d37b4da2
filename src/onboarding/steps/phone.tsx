import { useState } from 'react';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { PhoneField } from '#/components/phone-field';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

/** The least number of characters, with the country's calling code. */
const MIN_NUMBER_LENGTH = 7;

export function Phone() {
  const stored = useAppSelector(selectCustomer).phone ?? '';
  const { initialCountryPhone } = useAppSelector(selectMainSettings);
  const [phone, setPhone] = useState(stored);
  const { save, isSaving } = useSaveStep();
  return (
    <ProfileStep
      question={strings('Login.enterPhone')}
      isReady={phone.length >= MIN_NUMBER_LENGTH}
      isSaving={isSaving}
      onNext={() => save({ phone })}
      testID={OnboardingTestID.phoneStep}
    >
      <PhoneField
        autoFocus
        initialCountry={initialCountryPhone}
        initialValue={stored}
        label={strings('Login.enterPhone')}
        onChange={setPhone}
        placeholder={strings('Login.placeholderPhone')}
        testID={OnboardingTestID.phoneInput}
      />
    </ProfileStep>
  );
}

export const phoneNavigationOptions = profileStepNavigationOptions;
