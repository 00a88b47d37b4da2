import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';
import { VehicleService } from '#/backend/queries';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { useGetGrossNetPrice } from '#/components/pricing';
import { NightContext } from '#/components/themed';
import { ActionBar, Figure, StyleSheet, Text, useColorScheme, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { PricingOption } from '#/foundation/records';
import { getState, useAppDispatch } from '#/foundation/store';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { operatorStrings, strings } from '#/foundation/texts/translations';
import { updateSelectSharingVehicle } from '#/rental/actions';
import { selectSelectedVehicle } from '#/rental/selectors';
import { getVehicleSheetVariant } from '#/rental/trip-analytics';
import { AlertCard } from '../products/alert-card';
import { describeRate } from './rate-lines';

export interface PricingDetailsParams {
  pricing: PricingOption;
  /** The rider is choosing a rate: the button puts this one in force. */
  updatePricing?: boolean;
  /** The vehicle that the rate is for, else the one that the map has selected. */
  vehicleId?: number;
  /** Where the details were opened from, for reports. */
  context?: 'preview' | 'active_rental';
}
declare module '#/foundation/navigation' {
  interface RouteParams {
    PricingDetails: PricingDetailsParams;
    PricingDetailsNewVehicleSheet: PricingDetailsParams;
  }
}

/** Chooses the rate by which the next hold or ride on the vehicle is billed. */
function useChooseRate(pricing: PricingOption, shownId?: number) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const hasSheets = useNewVehicleSheetUiEnabled();
  return () => {
    const { priceSettingId, pricingDetails, defaultForCategoryAndBranch } = pricing;
    const { id: selectedId } = selectSelectedVehicle(getState());
    const vehicleId = shownId ?? selectedId;
    if (vehicleId === selectedId) dispatch(updateSelectSharingVehicle({ pricingOption: pricing }));
    track(AnalyticsEvent.RateConfirmed, {
      priceSettingId,
      rateName: pricingDetails?.name,
      changedFromDefault: !defaultForCategoryAndBranch,
    });
    if (!vehicleId) return;
    if (hasSheets) track(AnalyticsEvent.PricingOptionChanged, { vehicleId, priceSettingId });
    dispatch(
      VehicleService.util.updateQueryData('getSelectedVehicle', { vehicleId }, (vehicle) => {
        vehicle.pricingOption = pricing;
      }),
    );
  };
}

/** What one rate charges. */
export function PricingDetails({ showTitle = true }: { showTitle?: boolean }) {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  const ui = getVehicleSheetVariant(useNewVehicleSheetUiEnabled());
  const { params } = useRoute('PricingDetails');
  const { pricing = {}, updatePricing, vehicleId, context = 'preview' } = params ?? {};
  const { name, currency, onDemandRentalPricingDetails: details } = pricing.pricingDetails ?? {};
  const getPrice = useGetGrossNetPrice();
  const choose = useChooseRate(pricing, vehicleId);

  useEffect(() => {
    const { priceSettingId } = pricing;
    track(AnalyticsEvent.RateDetailsViewed, {
      priceSettingId,
      context: updatePricing ? 'change' : context,
      ui,
    });
  }, []);

  const confirm = () => {
    if (!updatePricing) return navigation.goBack();
    choose();
    navigation.navigate('Map');
  };
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.content} showsVerticalScrollIndicator={false}>
        {showTitle && (
          <Text accessibilityRole="header" variant="title.h5" style={styles.title}>
            {name ? operatorStrings(name) : strings('OnDemandPricing.pricingDetails.fallbackPricingName')}
          </Text>
        )}
        {details?.unlockFee ? (
          <LineItem
            label={strings('OnDemandPricing.pricingDetails.unlockFee')}
            amount={getPriceWithCurrency(getPrice(details.unlockFee), currency)}
          />
        ) : null}
        {describeRate(pricing, getPrice).map(({ start, heading, lines }) => (
          <View key={start}>
            {heading ? (
              <Text accessibilityRole="header" variant="label.large" fontWeight="600" style={styles.heading}>
                {heading}
              </Text>
            ) : null}
            {lines.map((line) =>
              'note' in line ? (
                <Text key={line.note} variant="paragraph.small" color="text.sub" style={styles.note}>
                  {line.note}
                </Text>
              ) : (
                <LineItem key={line.label} {...line} />
              ),
            )}
          </View>
        ))}
        <NightContext value={useColorScheme() === 'dark'}>
          <AlertCard
            message={strings('OnDemandPricing.pricingDetails.disclaimer')}
            containerStyle={styles.disclaimer}
          />
        </NightContext>
      </ScrollView>
      <View style={styles.footer}>
        <ActionBar main={{ title: strings('OnDemandPricing.pricingDetails.confirm'), onPress: confirm }} />
      </View>
    </View>
  );
}

export function LineItem({ label, amount }: { label: string; amount: string }) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.line}>
      <Text variant="paragraph.small" color="text.sub" style={styles.label}>
        {label}
      </Text>
      <Figure value={amount} />
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  content: { paddingHorizontal: spacing['5'], paddingVertical: spacing['2'] },
  title: { paddingVertical: spacing['3'] },
  heading: { marginTop: spacing['6'] },
  note: { marginTop: spacing['6'] },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['4'],
    paddingVertical: spacing['3'],
    borderBottomWidth: 1,
    borderBottomColor: colors.stroke.soft,
  },
  label: { flex: 1 },
  disclaimer: { marginVertical: spacing['5'] },
  footer: {
    paddingHorizontal: spacing['5'],
    paddingTop: spacing['3'],
    paddingBottom: Math.max(insets.bottom, spacing['4']),
  },
}));
