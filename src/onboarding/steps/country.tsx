import { useState } from 'react';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { CountryField } from '#/components/countries/field';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

export function Country() {
  const stored = useAppSelector(selectCustomer).country;
  const { countryInit } = useAppSelector(selectMainSettings);
  const [country, setCountry] = useState(stored || countryInit || '');
  const { save, isSaving } = useSaveStep();
  return (
    <ProfileStep
      question={strings('Profile.country')}
      isReady={Boolean(country)}
      isSaving={isSaving}
      onNext={() => save({ country })}
      testID={OnboardingTestID.countryStep}
    >
      <CountryField country={country} onChange={setCountry} disabled={isSaving} />
    </ProfileStep>
  );
}

export const countryNavigationOptions = profileStepNavigationOptions;
