/*
 * Lets the rider pick a country from a searchable list that fills a modal. `CountryPicker` handles
 * opening and closing, and the list inside it reads the translated names, narrows them with
 * `findCountries` and hands the pressed `Country` to the caller. The typed words are the only
 * state kept here; whether the modal is open and which country is chosen come in as props.
 */
import { useMemo, useState } from 'react';
import { FlatList, Modal, StyleSheet, TextInput, TouchableOpacity, View } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { LayoutDirection } from '#/platform/locales';
import { Icon } from '../icon-font';
import { CloseControl } from '../legacy/header';
import { ink } from '../legacy/ink';
import { TextComponent, TitleComponent } from '../legacy/text';
import { Flag } from './flag';
import { type Country, callingCodeOf, countryName, listCountries } from './names';

interface CountryPickerProps {
  visible: boolean;
  /**
   * Pressing a row calls this alone and not `onClose`, so the caller has to set `visible` to false
   * after a choice.
   */
  onSelect(country: Country): void;
  onClose(): void;
  /** The chosen country's code. */
  selected?: string;
  /** Whether the list shows what each country's phone numbers begin with. */
  withCallingCodes?: boolean;
}

/** All countries in the rider's language, on a screen of their own. */
export function CountryPicker({ visible, onClose, ...list }: CountryPickerProps) {
  // A modal is a native view tree of its own, so the safe area needs a provider inside it. Its
  // children aren't rendered while it is hidden, which is why a new opening starts with an empty
  // search.
  return (
    <Modal visible={visible} animationType="slide" onRequestClose={onClose}>
      <SafeAreaProvider>
        <LayoutDirection>
          <CountryList {...list} onClose={onClose} />
        </LayoutDirection>
      </SafeAreaProvider>
    </Modal>
  );
}

/**
 * NFD splits letters from their accents and `\p{M}` drops the accents, so "Österreich" becomes
 * "osterreich". Words and names must both pass through here, or they would not match.
 */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** Countries that fit the rider's words: "osterreich", "Austria" and "+43" find the same one. */
export function findCountries(countries: Country[], words: string) {
  const wanted = plain(words.trim());
  // "43", "+43" and "0043" all end up as "43".
  const callingCode = wanted.replace(/^(\+|00)/, '');
  // Digits alone are taken as the beginning of a calling code: "4" finds +41, +43 and +44. An
  // empty search or a lone "+" leaves no digits and goes on to the names.
  if (/^\d+$/.test(callingCode)) {
    return countries.filter(({ cca2 }) => callingCodeOf(cca2).startsWith(`+${callingCode}`));
  }
  // Empty words are part of any string, so an empty search keeps the full list. The fallback to ''
  // spares `plain` an undefined name.
  return countries.filter(({ cca2, name }) =>
    [name, countryName(cca2, 'common') ?? ''].some((one) => plain(one).includes(wanted)),
  );
}

function CountryList({
  onSelect,
  onClose,
  selected,
  withCallingCodes = false,
}: Omit<CountryPickerProps, 'visible'>) {
  const [words, setWords] = useState('');
  // Translating and sorting happen once per mount; typing only repeats the filter below.
  const countries = useMemo(() => listCountries(), []);
  const found = useMemo(() => findCountries(countries, words), [countries, words]);
  const { ACTIVE, BACKGROUND, GRAY, GRAY_1000 } = Colors.colors;

  // Codes are compared exactly, so a `selected` in small letters marks no row.
  const row = ({ item }: { item: Country }) => (
    <TouchableOpacity
      accessibilityRole="button"
      {...ariaState({ selected: item.cca2 === selected || undefined }, 'button')}
      onPress={() => onSelect(item)}
      style={styles.row}
    >
      <Flag code={item.cca2} width={27} height={20} />
      <TextComponent numberOfLines={1} style={styles.name}>
        {item.name}
      </TextComponent>
      {item.cca2 === selected && <Icon name="check" size={22} color={ACTIVE} />}
      {withCallingCodes && (
        <TextComponent style={styles.callingCode}>{callingCodeOf(item.cca2)}</TextComponent>
      )}
    </TouchableOpacity>
  );

  // With `handled`, the first press on a row counts even while the keyboard is open, instead of
  // merely closing it.
  return (
    <SafeAreaView style={[styles.screen, { backgroundColor: BACKGROUND }]}>
      <View style={styles.header}>
        <TitleComponent accessibilityRole="header" style={styles.title}>
          {strings('Profile.country')}
        </TitleComponent>
        <CloseControl onPress={onClose} />
      </View>
      <TextInput
        accessibilityLabel={strings('Payment.search')}
        autoCorrect={false}
        onChangeText={setWords}
        placeholder={strings('Payment.search')}
        placeholderTextColor={GRAY_1000}
        style={[styles.search, { color: ink(), borderColor: GRAY, writingDirection: getWritingDirection() }]}
        value={words}
      />
      <FlatList
        data={found}
        initialNumToRender={20}
        keyboardShouldPersistTaps="handled"
        keyExtractor={({ cca2 }) => cca2}
        ListEmptyComponent={
          <TextComponent style={styles.nothing}>{strings('BookingRequest.noResults')}</TextComponent>
        }
        renderItem={row}
      />
    </SafeAreaView>
  );
}

/**
 * `name` takes the free width and so pushes the check mark and the calling code to the row's end.
 * `ltr` keeps the "+" before the digits in right-to-left languages.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingStart: 20 },
  title: { flex: 1, fontSize: 18, lineHeight: 22 },
  search: {
    height: 48,
    flexShrink: 0,
    marginHorizontal: 20,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 8,
    fontSize: 16,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, minHeight: 52, paddingHorizontal: 20 },
  name: { flex: 1, fontSize: 16 },
  callingCode: { fontSize: 16, writingDirection: 'ltr' },
  nothing: { padding: 20, fontSize: 16, textAlign: 'center' },
});
