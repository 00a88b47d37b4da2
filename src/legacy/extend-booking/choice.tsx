/*
 * Draws the possible extensions of a booking as radio rows, with the old and the new total below.
 * It keeps no state: options, chosen index and old total come in as props, and presses go back
 * through select and changeCustom. Whether a length is allowed, how it is named and what the new
 * total comes to is worked out by the options module, so that rows, step buttons and totals rest
 * on the same rules.
 */
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { ink } from '#/components/legacy/ink';
import { TextComponent } from '#/components/legacy/text';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import type { Booking } from '#/foundation/records';
import { getFixedPrice } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { canBeCustom, type ExtensionOption, fits, getExtensionLabel, getNewTotal, STEP } from './options';

const UNKNOWN = '-';
/** A plus sign that stays before its amount also where texts run from right to left. */
const PLUS = '\u200e+';

interface ChoiceProps {
  booking: Pick<Booking, 'endTime' | 'extendableUntil'>;
  /**
   * Without a currency each price here reads as a dash, because a bare number wouldn't say what it
   * costs.
   */
  currency?: string;
  options: ExtensionOption[];
  /**
   * An index into options, not a number of minutes. Null means that nothing is chosen.
   */
  selected: number | null;
  select(index: number): void;
  changeCustom(direction: 1 | -1): void;
  previousTotal?: number;
  showsGross: boolean;
}

/** How much longer, what each length adds, and what the whole booking then costs. */
export function ExtensionChoice(props: ChoiceProps) {
  const { booking, currency, options, selected, select, changeCustom, previousTotal, showsGross } = props;
  // Falls back to the dash when there is no currency and also when the formatted text comes out
  // empty. The sign is handed to the formatter, which lets the added price carry its plus.
  const priceText = (amount?: number | null, sign = '') =>
    (currency && getFixedPrice(amount, currency, sign)) || UNKNOWN;
  // Compared with null because 0 is a real choice: it is the first row.
  const chosen = selected === null ? undefined : options[selected];
  const vat = showsGross ? ` (${strings('Booking.inclVat')})` : '';
  const { GRAY_1000, PRIMARY } = Colors.colors;
  const quiet = { color: ink(GRAY_1000) };
  const brand = { color: ink(PRIMARY) };

  // With an old total of 20 and a chosen price of 4.5, the last line shows the added 4.5 with its
  // plus and then 24.5. A price of null or 0 leaves out the added part, and null also turns the
  // new total into a dash.
  return (
    <View>
      {options.map((option, index) => {
        const { minutes, custom, isLoading } = option;
        // For a booking that ends at 12:00 and can be extended until 12:45, 30 minutes fit, but 60
        // would end at 13:00, so that row is faded and can't be chosen.
        const isPossible = fits(booking, minutes);
        const color = index === selected ? brand : { color: ink() };
        const price = isLoading ? (
          <ActivityIndicator size="small" color={color.color} />
        ) : (
          <TextComponent style={[styles.price, color]}>{priceText(option.price)}</TextComponent>
        );
        // Builds one of the two buttons that change the custom length. Its label for screen
        // readers is the length that a press leads to, as the sign alone wouldn't tell.
        const stepper = (direction: 1 | -1) => {
          const next = minutes + direction * STEP;
          // At 120 minutes the minus button is off, since 60 is below the least custom length.
          // Plus leads to 180 and is on only if that still fits. While a price loads both are off,
          // so changes can't overlap.
          const isOff = isLoading || !canBeCustom(booking, next);
          return (
            <TouchableOpacity
              accessibilityRole="button"
              accessibilityLabel={getExtensionLabel(next)}
              disabled={isOff}
              onPress={() => changeCustom(direction)}
              style={[styles.step, { borderColor: ink(GRAY_1000) }, isOff && styles.off]}
            >
              <TextComponent style={[styles.sign, { color: ink() }]}>
                {direction > 0 ? '+' : '−'}
              </TextComponent>
            </TouchableOpacity>
          );
        };
        // The custom row has a fixed key, so it stays the same row when its length goes from 120
        // to 180. Its step buttons lie beside the radio button, not inside it, so that pressing
        // them doesn't also select the row.
        return (
          <View
            key={custom ? 'custom' : minutes}
            aria-disabled={!isPossible}
            style={[styles.row, !isPossible && styles.off]}
          >
            <TouchableOpacity
              accessibilityRole="radio"
              aria-checked={index === selected}
              disabled={!isPossible}
              onPress={() => select(index)}
              style={styles.option}
            >
              <View style={[styles.radio, { borderColor: color.color }]}>
                {index === selected && <View style={[styles.dot, { backgroundColor: color.color }]} />}
              </View>
              <TextComponent style={[styles.label, color]}>{getExtensionLabel(minutes)}</TextComponent>
              {!custom && price}
            </TouchableOpacity>
            {custom && (
              <>
                {stepper(-1)}
                {stepper(1)}
                <View style={styles.customPrice}>{price}</View>
              </>
            )}
          </View>
        );
      })}
      <View style={[styles.total, styles.first]}>
        <TextComponent style={[styles.meaning, quiet]}>
          {strings('Booking.previousTotal') + vat}
        </TextComponent>
        <TextComponent style={[styles.price, quiet]}>{priceText(previousTotal)}</TextComponent>
      </View>
      <View style={styles.total}>
        <TextComponent style={[styles.meaning, { color: ink() }]}>
          {strings('Booking.newTotal') + vat}
        </TextComponent>
        {Boolean(chosen?.price) && (
          <TextComponent style={[styles.price, quiet]}>{priceText(chosen?.price, PLUS)}</TextComponent>
        )}
        <TextComponent style={[styles.newTotal, brand]}>
          {priceText(getNewTotal(previousTotal, chosen))}
        </TextComponent>
      </View>
    </View>
  );
}

/**
 * Digits of equal width keep prices from shifting as they change. The radii of the ring, the dot
 * and the step buttons are half their size, which makes them circles.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 52, gap: 8 },
  off: { opacity: 0.5 },
  option: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 48, gap: 12 },
  radio: {
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
  label: { flex: 1, fontSize: 16, fontWeight: '500' },
  price: { fontSize: 16, fontWeight: '500', fontVariant: ['tabular-nums'] },
  step: {
    width: 44,
    height: 44,
    borderRadius: 22,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sign: { fontSize: 20, fontWeight: '600' },
  customPrice: { minWidth: 48, alignItems: 'flex-end' },
  total: { flexDirection: 'row', alignItems: 'center', minHeight: 32, gap: 8 },
  first: { marginTop: 16 },
  meaning: { flex: 1, fontSize: 14, fontWeight: '500' },
  newTotal: { fontSize: 24, fontWeight: '700', fontVariant: ['tabular-nums'] },
});
