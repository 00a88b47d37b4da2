/*
 * Collects a birthdate and passes it on as `{ birthdate }`; saving is barred until the picker has
 * reported one.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { CustomDateTimePicker } from '#/onboarding/steps/date-entry';
import { EditorFrame, type EditorProps } from './frame';

export function BirthdateEditor({ onSave }: EditorProps) {
  // With a whole number such as 18, the picker's `minDate` is the present moment less 18 years.
  // Without one it gets `undefined`, and so no date is worked out from a missing setting.
  const { minYears } = useAppSelector(selectRentalSettings);
  // Starts empty and not from the stored profile, so the rider has to choose a date before saving.
  const [birthdate, setBirthdate] = useState('');
  return (
    <EditorFrame canSave={Boolean(birthdate)} onSave={() => onSave({ birthdate })}>
      <Title style={[styles.title, { color: ink() }]}>{strings('Profile.date')}</Title>
      <CustomDateTimePicker
        minDate={Number.isInteger(minYears) ? dayjs(now()).subtract(minYears, 'year') : undefined}
        onChange={setBirthdate}
      />
    </EditorFrame>
  );
}

const styles = StyleSheet.create({ title: { marginBottom: 12, fontSize: 16, fontWeight: '600' } });
