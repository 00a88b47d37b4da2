import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';
import { Field } from './field';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

export function FirstAndLastName() {
  const customer = useAppSelector(selectCustomer);
  const [firstName, setFirstName] = useState(customer.firstName ?? '');
  const [lastName, setLastName] = useState(customer.lastName ?? '');
  const lastNameField = useRef<TextInput>(null);
  const { save, isSaving } = useSaveStep();
  const isReady = Boolean(firstName && lastName);
  const next = () => {
    if (isReady) save({ firstName, lastName });
  };
  return (
    <ProfileStep
      question={strings('Profile.what')}
      isReady={isReady}
      isSaving={isSaving}
      onNext={next}
      testID={OnboardingTestID.nameStep}
    >
      <Field
        autoCapitalize="words"
        autoComplete="given-name"
        autoFocus
        editable={!isSaving}
        onChangeText={setFirstName}
        onSubmitEditing={() => lastNameField.current?.focus()}
        placeholder={strings('Profile.firstName')}
        returnKeyType="next"
        testID={OnboardingTestID.firstNameInput}
        value={firstName}
      />
      <Field
        ref={lastNameField}
        autoCapitalize="words"
        autoComplete="family-name"
        editable={!isSaving}
        onChangeText={setLastName}
        onSubmitEditing={next}
        placeholder={strings('Profile.lastName')}
        returnKeyType="next"
        testID={OnboardingTestID.lastNameInput}
        value={lastName}
      />
    </ProfileStep>
  );
}

export const firstAndLastNameNavigationOptions = profileStepNavigationOptions;
