import { useState } from 'react';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';
import { CustomDateTimePicker } from './date-entry';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

const testIDs = {
  day: OnboardingTestID.birthdayDayInput,
  month: OnboardingTestID.birthdayMonthInput,
  year: OnboardingTestID.birthdayYearInput,
};

export function Birthday() {
  const { minYears } = useAppSelector(selectRentalSettings);
  const [birthdate, setBirthdate] = useState('');
  const { save, isSaving } = useSaveStep();
  return (
    <ProfileStep
      question={strings('Profile.date')}
      isReady={Boolean(birthdate)}
      isSaving={isSaving}
      onNext={() => save({ birthdate })}
      testID={OnboardingTestID.birthdayStep}
    >
      <CustomDateTimePicker
        minDate={Number.isInteger(minYears) ? dayjs(now()).subtract(minYears, 'year') : undefined}
        onChange={setBirthdate}
        testIDs={testIDs}
      />
    </ProfileStep>
  );
}

export const birthdayNavigationOptions = profileStepNavigationOptions;
