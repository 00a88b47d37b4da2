import { memo } from 'react';
import { Pressable, View } from 'react-native';
import { useSettings } from '#/components/settings';
import { Chip, Icon, Text, useThemedStyles } from '#/components/themed';
import { Picture } from '#/design';
import { createWithTheme } from '#/design/theming/themed-styles';
import { UNITS_SHORT } from '#/foundation/constants';
import { strings } from '#/foundation/texts/translations';
import type { CategoryOption } from '../draft';
import { resolvePriceWithVat, useCurrentBookingPrice, useOriginalBookingPrice, writePrice } from '../prices';
import { useBookingRequest } from '../state';

type Price = ReturnType<typeof resolvePriceWithVat>;

function useIsBooked({ id }: CategoryOption) {
  const { editMode, originalPricingArgs } = useBookingRequest().state;
  return Boolean(editMode) && originalPricingArgs?.vehicleCategoryId === id;
}

function PriceText({ price, isGrossPrice, old, currency }: Price & { old?: number; currency?: string }) {
  const styles = useThemedStyles(stylesFn);
  if (price == null) return null;
  return (
    <View style={styles.price}>
      {old != null && old !== price ? (
        <Text size={4} color="text.600" style={styles.old}>
          {writePrice(old, currency, 0)}
        </Text>
      ) : null}
      <Text size={2} style={styles.bold}>
        {writePrice(price, currency, 0)}
      </Text>
      <Text size={5} color="text.600">
        {strings(isGrossPrice ? 'Bookings.inclVat' : 'Bookings.exclVat').trim()}
      </Text>
    </View>
  );
}

/** What the booked vehicle costs after the change, above what it did before. */
function ChangedPrice({ listed, currency }: { listed: Price; currency?: string }) {
  const { showGrossPrice } = useSettings().booking;
  const current = useCurrentBookingPrice();
  const original = useOriginalBookingPrice();
  const price = resolvePriceWithVat(showGrossPrice, current.newGrossPrice, current.newNetPrice);
  const old = resolvePriceWithVat(showGrossPrice, original.oldGrossPrice, original.oldNetPrice);
  return (
    <PriceText
      {...(price.price == null ? listed : price)}
      old={old.price}
      currency={currency ?? current.currency}
    />
  );
}

function CategoryPrice({ item }: { item: CategoryOption }) {
  const { startTime, endTime, vehicleCategory } = useBookingRequest().state;
  const { showGrossPrice } = useSettings().booking;
  const isBooked = useIsBooked(item);
  if (!startTime || !endTime) return null;
  const { grossPrice, netPrice, currency } = item.pricing;
  const listed = resolvePriceWithVat(showGrossPrice, grossPrice, netPrice);
  return isBooked && vehicleCategory?.id === item.id ? (
    <ChangedPrice listed={listed} currency={currency} />
  ) : (
    <PriceText {...listed} currency={currency} />
  );
}

/**
 * The card's one tag: the vehicle is booked already, the rider still has something to do, or the operator has to
 * be asked.
 */
function Tag({ item, hasUnmet }: { item: CategoryOption; hasUnmet: boolean }) {
  const styles = useThemedStyles(stylesFn);
  if (useIsBooked(item)) {
    return (
      <Chip
        label={strings('BookingRequest.currentlySelected')}
        startIcon="check"
        color="green.700"
        style={styles.tag}
      />
    );
  }
  if (hasUnmet) {
    return (
      <View style={[styles.tag, styles.action]}>
        <Icon name="critical" size="sm" color="error" />
        <Text size={5}>{strings('BookingRequest.actionNeeded')}</Text>
      </View>
    );
  }
  if (item.availableTimeSlots.length) return null;
  return (
    <Chip label={strings('BookingRequest.tripParameters.onRequest')} color="blue.700" style={styles.tag} />
  );
}

interface Props {
  item: CategoryOption;
  testID?: string;
}

export const VehicleCategoryItem = memo(({ item, testID }: Props) => {
  const styles = useThemedStyles(stylesFn);
  const { includedDistance, distanceUnit = 'KILOMETERS' } = item.pricing;
  const unmet = item.requirements.filter(({ fulfilled }) => !fulfilled);
  return (
    <Pressable
      accessibilityRole="button"
      disabled={!item.onPress}
      onPress={() => item.onPress?.()}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      testID={testID}
    >
      <View style={styles.picture}>
        {item.image ? <Picture source={item.image} contentFit="contain" style={styles.image} /> : null}
        <Tag item={item} hasUnmet={unmet.length > 0} />
      </View>
      <View style={styles.facts}>
        <View style={styles.name}>
          <Text size={2} style={styles.bold}>
            {item.name}
          </Text>
          {includedDistance ? (
            <Text size={4} color="text.600">
              {strings('BookingRequest.includedDistance', {
                included: includedDistance,
                unit: UNITS_SHORT[distanceUnit as keyof typeof UNITS_SHORT] ?? distanceUnit,
              })}
            </Text>
          ) : null}
          {item.description ? (
            <Text size={4} color="text.600" numberOfLines={2}>
              {item.description}
            </Text>
          ) : null}
        </View>
        <CategoryPrice item={item} />
      </View>
      {unmet.length ? (
        <View style={styles.strip}>
          <Icon name="critical" size="sm" color="error" />
          <Text size={4} color="text.600" numberOfLines={1} style={styles.stripText}>
            {unmet.length === 1
              ? unmet[0]?.message
              : strings('BookingRequest.requirementsNotFulfilled', { number: unmet.length })}
          </Text>
        </View>
      ) : null}
    </Pressable>
  );
});

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => {
  const { background } = colors.contextual;
  const line = background[200];
  return {
    card: {
      marginBottom: spacing.sm,
      borderWidth: 1,
      borderColor: line,
      borderRadius: borderRadius.sm,
      overflow: 'hidden',
    },
    pressed: { opacity: 0.85 },
    picture: { height: 150, backgroundColor: background[50] },
    image: { width: '100%', height: 150 },
    tag: { position: 'absolute', top: spacing.xs, end: spacing.xs },
    action: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xxs,
      paddingHorizontal: spacing.xs,
      paddingVertical: 2,
      borderWidth: 1,
      borderColor: line,
      borderRadius: borderRadius.round,
      backgroundColor: background[0],
    },
    facts: { flexDirection: 'row', gap: spacing.sm, padding: spacing.sm },
    name: { flex: 1 },
    bold: { fontWeight: '700' },
    price: { alignItems: 'flex-end', maxWidth: '50%' },
    old: { textDecorationLine: 'line-through' },
    strip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      paddingHorizontal: spacing.sm,
      paddingVertical: spacing.xs,
      backgroundColor: background[50],
    },
    stripText: { flex: 1 },
  };
});
