import { useState } from 'react';
import { StyleSheet, TouchableOpacity } from 'react-native';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { type Country as Choice, CountryPicker, Flag } from '#/components/countries';
import { getEnglishCountryName, resolveCountryDisplay } from '#/components/countries/stored';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { OnboardingTestID } from '../test-ids';
import { useSaveStep } from './moving-on';
import { ProfileStep, profileStepNavigationOptions } from './profile-step';

export function Country() {
  const stored = useAppSelector(selectCustomer).country;
  const { countryInit } = useAppSelector(selectMainSettings);
  const [country, setCountry] = useState(stored || countryInit || '');
  const [isChoosing, setIsChoosing] = useState(false);
  const { save, isSaving } = useSaveStep();
  const { cca2, displayCountry } = resolveCountryDisplay(country);
  const { GRAY, GRAY_1000 } = Colors.colors;

  const choose = ({ cca2: code, name }: Choice) => {
    setIsChoosing(false);
    setCountry(getEnglishCountryName(code) ?? name);
  };

  return (
    <ProfileStep
      question={strings('Profile.country')}
      isReady={Boolean(country)}
      isSaving={isSaving}
      onNext={() => save({ country })}
      testID={OnboardingTestID.countryStep}
    >
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={[strings('Profile.country'), displayCountry].filter(Boolean).join(' ')}
        disabled={isSaving}
        onPress={() => setIsChoosing(true)}
        style={[styles.row, { borderColor: GRAY }]}
      >
        {cca2 ? <Flag code={cca2} /> : null}
        <Text numberOfLines={1} style={[styles.name, { color: displayCountry ? ink() : GRAY_1000 }]}>
          {displayCountry || strings('Profile.type')}
        </Text>
        <Icon name="caret-down" size={16} color={GRAY_1000} />
      </TouchableOpacity>
      <CountryPicker
        visible={isChoosing}
        selected={cca2}
        onClose={() => setIsChoosing(false)}
        onSelect={choose}
      />
    </ProfileStep>
  );
}

export const countryNavigationOptions = profileStepNavigationOptions;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 50,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 8,
  },
  name: { flex: 1, fontSize: 16 },
});
