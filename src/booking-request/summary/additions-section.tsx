/*
 * Lists the extras that can be added to a booking, each as a checkbox row with its price.
 * `useAdditions` supplies the rows, the chosen state and the toggle, so this section holds no
 * selection itself: a tap passes the addition's id up and the new state comes back through
 * `checked`. Extending a booking makes the whole section read-only.
 */
import { Pressable, View } from 'react-native';
import { perTimeUnit } from '#/components/pricing';
import { useSettings } from '#/components/settings';
import { Chip, Icon, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { inkOn } from '#/design/tokens/colors';
import { strings } from '#/foundation/texts/translations';
import { useCurrentBookingPrice, writePrice } from '../prices';
import { useBookingRequest } from '../state';
import { BookingRequestTestID, bookingRequestAdditionTestID } from '../test-ids';
import type { VehicleAddition } from '../vehicle-service';
import { priceOfAddition, useAdditions } from './additions';
import { Collapsible } from './collapsible';

/** What else the rider takes along. */
export function AdditionsSection() {
  const { vehicleCategory, editMode } = useBookingRequest().state;
  const { listed, toggle, isChosen } = useAdditions();
  const price = useCurrentBookingPrice();
  // This return has to stay below the hooks, which must run in the same order on every render. An
  // empty list leaves out the title as well.
  if (!listed.length) return null;
  // In an extension the section starts collapsed and its rows are disabled, so the extras can be
  // looked at but not changed.
  const isExtension = editMode === 'extend';
  return (
    <Collapsible
      title={strings('Bookings.summary.additions')}
      defaultOpen={!isExtension}
      testID={BookingRequestTestID.summaryAdditionsSection}
    >
      {listed.map((addition, index) => (
        <AdditionItem
          key={addition.id}
          addition={addition}
          checked={isChosen(addition.id)}
          currency={vehicleCategory?.pricing.currency ?? price.currency}
          onChange={toggle}
          disabled={isExtension}
          testID={bookingRequestAdditionTestID(index)}
        />
      ))}
    </Collapsible>
  );
}

/**
 * Gives the text under an addition, or undefined when there is nothing to show, in which case the
 * row leaves the line out.
 */
function usePriceLine(addition: VehicleAddition, currency?: string) {
  const { showGrossPrice } = useSettings().booking;
  // Entitlement is tested before the price, so an included extra shows the subscription text even
  // if it has a price.
  if (addition.entitled) return strings('Bookings.summary.additionFreeWithSubscription');
  const price = priceOfAddition(addition);
  // Net falls back to gross when it is missing, but gross has no fallback: with `showGrossPrice`
  // on and just a net price, no line appears. The loose null check below lets an amount of 0
  // through, so a price of zero is still written.
  const amount = showGrossPrice ? price?.gross : (price?.net ?? price?.gross);
  if (!price || amount == null) return undefined;
  // Without a time unit the price stands alone; with one it reads as the amount, a slash and the
  // unit.
  const unit = price.timeUnit && perTimeUnit(price.timeUnit);
  return writePrice(amount, currency) + (unit ? ` / ${unit}` : '');
}

interface ItemProps {
  addition: VehicleAddition;
  checked: boolean;
  currency?: string;
  onChange(id: number): void;
  disabled?: boolean;
  testID?: string;
}

export function AdditionItem({ addition, checked, currency, onChange, disabled = false, testID }: ItemProps) {
  const styles = useThemedStyles(stylesFn);
  const { id, name, description, entitled } = addition;
  const priceLine = usePriceLine(addition, currency);
  // An included extra cannot be toggled either, but only `disabled` fades the row, so entitled
  // ones keep their full opacity.
  const isFixed = disabled || Boolean(entitled);
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={[name, description, priceLine].filter(Boolean).join(', ')}
      aria-checked={checked}
      aria-disabled={isFixed}
      disabled={isFixed}
      onPress={() => onChange(id)}
      style={[styles.row, disabled && styles.disabled]}
      testID={testID}
    >
      <View style={styles.words}>
        <View style={styles.name}>
          <Text>{name}</Text>
          {entitled ? (
            <Chip
              variant="text"
              color="info"
              label={strings('Bookings.summary.additionIncluded')}
              style={styles.chip}
              textStyle={styles.chipText}
            />
          ) : null}
        </View>
        {description ? (
          <Text size={4} color="text.600">
            {description}
          </Text>
        ) : null}
        {priceLine ? <Text size={4}>{priceLine}</Text> : null}
      </View>
      <View style={[styles.box, checked && styles.checked]}>
        {checked ? <Icon name="check" size="xs" color={styles.mark.color} /> : null}
      </View>
    </Pressable>
  );
}

const stylesFn = createWithTheme(({ colors: { base, contextual }, metrics: { spacing } }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 44,
    paddingVertical: spacing.xs,
  },
  disabled: { opacity: 0.4 },
  words: { flex: 1 },
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.xs },
  chip: { backgroundColor: base.blue[50] },
  chipText: { color: inkOn(base.blue[50], contextual.info) },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 16,
    height: 16,
    borderWidth: 2,
    borderRadius: 4,
    borderColor: contextual.text[400],
  },
  checked: { borderColor: contextual.text[950], backgroundColor: contextual.text[950] },
  mark: { color: contextual.background[0] },
}));
