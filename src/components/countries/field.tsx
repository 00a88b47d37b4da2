/*
 * Shows the stored country in a row with its flag and opens a picker when pressed. The value that
 * comes in and goes out is the English name, while the row displays a name resolved from it. The
 * parent holds the country; only whether the list is open is kept here.
 */
import { useState } from 'react';
import { StyleSheet, TouchableOpacity } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { Icon } from '../icon-font';
import { ink } from '../legacy/ink';
import { TextComponent } from '../legacy/text';
import { Flag } from './flag';
import type { Country } from './names';
import { CountryPicker } from './picker';
import { getCca2ForCountryName, getEnglishCountryName, resolveCountryDisplay } from './stored';

interface CountryFieldProps {
  /** The country's English name, as it is stored. */
  country: string;
  onChange(country: string): void;
  disabled?: boolean;
}

/** The rider's country; a press opens the list of all. */
export function CountryField({ country, onChange, disabled = false }: CountryFieldProps) {
  const [isChoosing, setIsChoosing] = useState(false);
  // An empty displayCountry brings up the grey placeholder and is dropped from the accessibility
  // label, which then has the field's name alone.
  const { cca2, displayCountry } = resolveCountryDisplay(country);
  // Without a code for the stored name the row simply has no flag.
  const flag = getCca2ForCountryName(country);
  const { GRAY, GRAY_1000 } = Colors.colors;
  const choose = ({ cca2: code, name }: Country) => {
    setIsChoosing(false);
    // The picked entry's name may be in the rider's language, so its code is turned into the
    // English name first. The entry's own name is passed on only where no English one is found.
    onChange(getEnglishCountryName(code) ?? name);
  };
  return (
    <>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={[strings('Profile.country'), displayCountry].filter(Boolean).join(' ')}
        disabled={disabled}
        onPress={() => setIsChoosing(true)}
        style={[styles.row, { borderColor: GRAY }]}
      >
        {flag ? <Flag code={flag} /> : null}
        <TextComponent numberOfLines={1} style={[styles.name, { color: displayCountry ? ink() : GRAY_1000 }]}>
          {displayCountry || strings('Profile.type')}
        </TextComponent>
        <Icon name="caret-down" size={16} color={GRAY_1000} />
      </TouchableOpacity>
      <CountryPicker
        visible={isChoosing}
        selected={cca2}
        onClose={() => setIsChoosing(false)}
        onSelect={choose}
      />
    </>
  );
}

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
