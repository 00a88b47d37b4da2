/*
 * Breaks the price of the draft into the vehicle, the paid additions, the additions that are free
 * to the rider, and the distance. The draft says what was chosen, and the price query says what it
 * costs; additions are matched between the two by their code. Sections without content are left
 * out. The summary's footer is used again beneath, so the rider sees the total and can confirm
 * from here too.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { UNITS_SHORT } from '#/foundation/constants';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import type { CategoryOption } from '../draft';
import { unlistedAdditionsOf, useDraftPriceQuery, writePrice } from '../prices';
import type { BookingPrice, DistancePrice } from '../service';
import { useBookingRequest } from '../state';
import { BookingRequestTestID } from '../test-ids';
import { BookingSummaryFooter } from './footer';

/** The vehicle's price without its additions. */
export function vehiclePriceOf(
  pricing: CategoryOption['pricing'],
  isGross: boolean,
  estimate?: BookingPrice,
) {
  // The category's own price goes first, gross or net as the setting asks.
  const own = isGross ? pricing.grossPrice : pricing.netPrice;
  const total = isGross ? estimate?.grossPrice : estimate?.netPrice;
  // The estimate is used only if the category has no price of its own. An own price of 0 counts as
  // one, and if both are missing the result is empty.
  if (own != null || total == null) return own;
  // What remains of the total once the additions are taken off: 120 with additions of 15 and 5
  // gives 100. An addition without a price takes off nothing.
  return total - (estimate?.additions ?? []).reduce((sum, { price = 0 }) => sum + price, 0);
}

/** The screen that tells what the price is made of. */
export function PriceDetailsScreen() {
  const styles = useThemedStyles(stylesFn);
  const { showGrossPrice } = useSettings().booking;
  const { state } = useBookingRequest();
  const { vehicleCategory, additions = [] } = state;
  const { data } = useDraftPriceQuery();
  // Has to stay below the hooks, which must run whether or not a vehicle is chosen.
  if (!vehicleCategory) return null;

  const { name, pricing } = vehicleCategory;
  const currency = data?.currency ?? pricing.currency;
  // Anything not marked as entitled counts as paid, also where the mark is missing. With A
  // entitled, B not, and C known only as unlisted, this holds B and C, and the free list below
  // holds A.
  const paid = [...additions.filter(({ entitled }) => !entitled), ...unlistedAdditionsOf(state, data)];
  const free = additions.filter(({ entitled }) => entitled);
  // Until the estimate has answered, the paid rows are there but have no amount to write. An
  // unlisted addition may come without a name, in which case its code is shown.
  return (
    <Screen scrollable footer={<BookingSummaryFooter />} testID={BookingRequestTestID.priceDetailsScreen}>
      <View style={styles.sections}>
        <Section
          title={strings('BookingRequest.priceDetails.vehiclePrice')}
          testID={BookingRequestTestID.priceDetailsVehicleSection}
        >
          <LineRow name={name} value={writePrice(vehiclePriceOf(pricing, showGrossPrice, data), currency)} />
        </Section>
        {paid.length ? (
          <Section
            title={strings('BookingRequest.priceDetails.additions')}
            testID={BookingRequestTestID.priceDetailsAdditionsSection}
          >
            {paid.map(({ code, name = code }) => (
              <LineRow
                key={code}
                name={name}
                value={writePrice(data?.additions?.find((one) => one.code === code)?.price, currency)}
              />
            ))}
          </Section>
        ) : null}
        {free.length ? (
          <Section
            title={strings('BookingRequest.priceDetails.additionsViaSubscriptions')}
            testID={BookingRequestTestID.priceDetailsSubscribedAdditionsSection}
          >
            {free.map(({ id, name }) => (
              <LineRow key={id} name={name} value={strings('BookingRequest.priceDetails.free')} />
            ))}
          </Section>
        ) : null}
        <Distance {...data?.pricing?.distancePrice} currency={currency} />
      </View>
    </Screen>
  );
}

/**
 * Its props are spread from the estimate, which may not be there yet; spreading undefined adds
 * nothing, so rate is then missing and the section stays away.
 */
function Distance({ rate, unit = 'KILOMETERS', currency }: DistancePrice & { currency?: string }) {
  // Either part is enough for the section. A rate of 0 with 100 included shows only the included
  // distance; 0 or nothing for both shows no section.
  if (!rate?.rate && !rate?.included) return null;
  // A unit that the table doesn't know is shown as it came, rather than as undefined.
  const short = UNITS_SHORT[unit as keyof typeof UNITS_SHORT] ?? unit;
  return (
    <Section
      title={strings('BookingRequest.priceDetails.distance')}
      testID={BookingRequestTestID.priceDetailsDistanceSection}
    >
      {rate.rate ? (
        <LineRow
          name={strings('BookingRequest.priceDetails.distanceRate')}
          value={stringsWithPrices(
            'BookingRequest.priceDetails.distanceRateValue',
            currency,
            { price: rate.rate },
            { unit: short },
          )}
        />
      ) : null}
      {rate.included ? (
        <Text size={4} color="text.600">
          {strings('Bookings.summaryIncludedDistance', { included: rate.included, unit: short })}
        </Text>
      ) : null}
    </Section>
  );
}

/**
 * A title above its rows. The title is marked as a header, so a screen reader can jump from
 * section to section.
 */
function Section({ title, testID, children }: PropsWithChildren<{ title: string; testID?: string }>) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.section} testID={testID}>
      <Text accessibilityRole="header" size={4} color="text.600" style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/**
 * The name takes the free width and wraps if it is long, which keeps the values lined up at the
 * right edge.
 */
function LineRow({ name, value }: { name: string; value: string }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.line}>
      <Text style={[styles.bold, styles.name]}>{name}</Text>
      <Text style={styles.bold}>{value}</Text>
    </View>
  );
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  sections: { gap: spacing.lg, padding: spacing.xxs },
  section: { gap: spacing.xs },
  title: { textTransform: 'uppercase', letterSpacing: 1 },
  line: { flexDirection: 'row', gap: spacing.sm },
  name: { flex: 1 },
  bold: { fontWeight: '700' },
}));
