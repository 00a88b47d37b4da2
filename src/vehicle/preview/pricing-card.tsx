/*
 * Draws the price of a ride on one vehicle as a card, with a discount chip on its edge and a slot
 * for extra content below. useVehiclePricing and useVehicleDiscount supply the figures; the card
 * decides which parts to show. While the rates load, a loader stands in for the price and the
 * footer is held back. Both ways onward, to the details of the rate and to the choice of another,
 * pass through the function from useAuthorizedAction before they navigate.
 */
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { RootRoute } from '#/backend/routes';
import { PricingSmallParsedText } from '#/components/pricing';
import { Button, Card, Chip, Icon, Loader, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useAuthorizedAction } from '#/map/sheets';
import { useVehicleDiscount, useVehiclePricing } from '../rates/vehicle-pricing';

interface Props {
  vehicleId?: number;
  /** Comes with the price: the card can be pressed from then on, and would take a switch from under the finger. */
  footer?: ReactNode;
}

/**
 * Defined outside the component, so that each render hands parseSm the same object. `as const`
 * keeps the values as literal types instead of widening them to string.
 */
const smallPrint = { variant: 'label.medium', fontWeight: '500', color: 'text.soft' } as const;

/** What a ride on this vehicle costs. */
export function PricingCard({ vehicleId, footer }: Props) {
  const styles = useStyles(sheet);
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  // selectedOption is the hold's own rate when this vehicle is on hold and the hold has one,
  // otherwise the vehicle's. The price shown and the details opened below thus come from one
  // source.
  const { selectedOption, priceText, isLoading, canChangePricing } = useVehiclePricing(vehicleId);
  // A missing or zero discount comes back as undefined, so one truth test is enough for both the
  // margin and the chip.
  const { discountPercentage } = useVehicleDiscount(vehicleId);

  // Without a rate there is no handler at all: the card gets no onPress and the details button is
  // not drawn, so the details are not opened from here with an undefined pricing.
  const openDetails = selectedOption
    ? () =>
        run(() => {
          const { priceSettingId } = selectedOption;
          track(AnalyticsEvent.PricingDetailsOpened, { vehicleId, priceSettingId });
          NavigationService.navigate(RootRoute.PricingDetailsNewVehicleSheet, { pricing: selectedOption });
        })
    : undefined;
  // The route's vehicleId is a required number, so nothing is opened while it is undefined.
  const change = () =>
    run(() => vehicleId && NavigationService.navigate(RootRoute.ChooseRentalPricing, { vehicleId }));

  return (
    <View style={discountPercentage ? styles.withChip : undefined}>
      <Card
        variant="elevated"
        onPress={openDetails}
        // The card is no element of its own for screen readers, which would hide the buttons in it.
        accessible={false}
        accessibilityRole="none"
        contentStyle={styles.open}
      >
        {discountPercentage ? (
          <Chip
            size="small"
            label={strings('Map.discountVehiclePercent', { discount: discountPercentage })}
            style={styles.chip}
          />
        ) : null}
        <Card.Content style={styles.content}>
          {isLoading ? (
            <View style={styles.loader}>
              <Loader size={24} />
            </View>
          ) : (
            <>
              <View style={styles.row}>
                <Text variant="label.small" color="text.sub" style={styles.title}>
                  {strings('VehicleSheets.currentRate')}
                </Text>
                {canChangePricing && (
                  <Button
                    title={strings('OnDemandPricing.changePricing')}
                    size="xSmall"
                    fullWidth={false}
                    onPress={change}
                  />
                )}
              </View>
              <View style={styles.row}>
                <PricingSmallParsedText
                  variant="title.h5"
                  fontWeight="bold"
                  parseSm={smallPrint}
                  style={styles.price}
                >
                  {priceText}
                </PricingSmallParsedText>
                {openDetails && (
                  <Pressable
                    accessibilityRole="button"
                    hitSlop={12}
                    onPress={openDetails}
                    style={styles.hint}
                  >
                    <Text variant="label.xSmall" color="text.sub" style={styles.hintText}>
                      {strings('OnDemandPricing.pricingDetailsButtonLabel')}
                    </Text>
                    <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="4" color="text.sub" />
                  </Pressable>
                )}
              </View>
            </>
          )}
        </Card.Content>
        {isLoading ? null : footer}
      </Card>
    </View>
  );
}

/**
 * `withChip` and `chip` belong together: the chip sits above the card's top edge by the same step
 * that the margin adds over the card. With a step of 12, the chip starts at -12 and the margin
 * reserves just those 12, so it doesn't run into what stands above. `open` is needed too, since
 * clipped overflow would cut off the chip's upper part. `start` puts the chip on the right in
 * right-to-left layouts.
 */
const sheet = StyleSheet.create(({ spacing, zIndex }) => ({
  withChip: { marginTop: spacing['3'] },
  open: { overflow: 'visible' },
  chip: { position: 'absolute', top: -spacing['3'], start: spacing['3'], zIndex: zIndex.average },
  content: { gap: spacing['2'] },
  loader: { alignItems: 'center', paddingVertical: spacing['2'] },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing['2'] },
  title: { textTransform: 'uppercase', letterSpacing: 0.5, flexShrink: 1 },
  price: { flexShrink: 1, fontVariant: ['tabular-nums'] },
  hint: { flexDirection: 'row', alignItems: 'center', maxWidth: 100 },
  hintText: { flexShrink: 1 },
}));
