import { useHeaderHeight } from '@react-navigation/elements';
import { useEffect, useRef, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, type TextInput } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import type { OnboardingStep } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { extra } from '#/foundation/values';
import { showAlert } from '#/platform/alert';
import { hideKeyboard, subscribeKeyboard } from '#/platform/keyboard';
import { OnboardingTestID, onboardingAddressInputTestID } from '../test-ids';
import { ADDRESS_FIELDS, profileFromStep } from './address-fields';
import { Field } from './field';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions, useStep } from './profile-step';

export function CityStreetPostcode() {
  const step = useStep();
  return step ? <Address step={step} /> : null;
}

function Address({ step }: { step: OnboardingStep }) {
  const customer = useAppSelector(selectCustomer);
  const fields = profileFromStep(step);
  const [typed, setTyped] = useState<Record<string, string>>({});
  const inputs = useRef<(TextInput | null)[]>([]);
  const headerHeight = useHeaderHeight();
  const isKeyboardShown = useIsKeyboardShown();
  const { save, isSaving } = useSaveStep();
  const textOf = (name: string) => typed[name] ?? (extra(customer, name) as string | undefined) ?? '';
  const isReady = fields.every(({ name, required }) => !required || textOf(name));

  const submit = () => {
    if (isReady) save(Object.fromEntries(fields.map(({ name }) => [name, textOf(name)])));
    else showAlert({ title: strings('Alert.error'), message: strings('Alert.signUp') });
  };

  return (
    <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={headerHeight} style={styles.whole}>
      <ProfileStep
        question={strings('Profile.address')}
        isReady={isReady}
        isSaving={isSaving}
        onNext={submit}
        isFooterHidden={isKeyboardShown}
        testID={OnboardingTestID.addressStep}
      >
        {fields.map(({ name }, index) => {
          const isLast = index === fields.length - 1;
          return (
            <Field
              key={name}
              ref={(input) => {
                inputs.current[index] = input;
              }}
              autoCapitalize={ADDRESS_FIELDS[name]}
              autoFocus={index === 0}
              editable={!isSaving}
              onChangeText={(text) => setTyped((last) => ({ ...last, [name]: text }))}
              onSubmitEditing={() => {
                if (!isLast) return inputs.current[index + 1]?.focus();
                hideKeyboard();
                submit();
              }}
              placeholder={strings(`Profile.${name}`)}
              returnKeyType={isLast ? 'done' : 'next'}
              testID={onboardingAddressInputTestID(name)}
              value={textOf(name)}
            />
          );
        })}
      </ProfileStep>
    </KeyboardAvoidingView>
  );
}

function useIsKeyboardShown() {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => subscribeKeyboard(({ visible }) => setIsShown(visible)), []);
  return isShown;
}

export const cityStreetPostcodeNavigationOptions = profileStepNavigationOptions;

const styles = StyleSheet.create({ whole: { flex: 1 } });
