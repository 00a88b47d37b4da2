/*
 * Holds two modal screens for a vehicle's rates: a list to choose from and the details of a single
 * rate. The list shows the rate in force in its header and offers the others below; a press opens
 * the details with updatePricing set. The pricing card opens the details too, but without that
 * flag and the vehicle's id. Once there are options, the list reports its opening to analytics.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { FlatList, ListContainer, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { PricingOption } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { Header } from '#/onboarding/header';
import { PricingDetails } from '#/payment/rates/pricing-details';
import { ChoosePricingLine } from '#/payment/rates/pricing-selection';
import { useVehiclePricing } from './vehicle-pricing';

/**
 * Adds the route's params to the navigation module's RouteParams by declaration merging.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    ChooseRentalPricing: { vehicleId: number };
  }
}

/** The rate in force and those that the rider can have instead. */
export function ChooseRentalPricingScreen() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { params } = useRoute('ChooseRentalPricing');
  const { vehicleId } = params ?? {};
  // isLoading is the hook's own here: it also waits for a known vehicle's pricingOptions, not just
  // for the query.
  const { pricingOptions, currentData, ...query } = useVehiclePricing(vehicleId);
  const { isLoading, isError, error, refetch } = query;
  // Taken from the vehicle and not from the hook's selectedOption, which prefers the rate of a
  // hold.
  const inForce = useSelectedVehicle(vehicleId).data?.pricingOption;
  useTrackOpened(pricingOptions, inForce);
  // Nothing is changed yet: the rate, the flag and the vehicle's id travel on as params.
  const choose = (pricing: PricingOption) =>
    navigation.navigate('PricingDetailsNewVehicleSheet', { pricing, updatePricing: true, vehicleId });
  const label = (text: string) => (
    <Text accessibilityRole="header" variant="subheading.xSmall" color="text.soft">
      {text}
    </Text>
  );
  // The rate in force is filtered out of the rows because the header already shows it: with rates
  // 1, 2 and 3 and rate 2 in force, the rows are 1 and 3. While it is unknown, no id equals
  // undefined and all rates are listed.
  return (
    <View style={styles.screen}>
      <Header title={strings('OnDemandPricing.pricingSelection.headerTitle')} isInModal />
      <ListContainer
        fill
        data={currentData}
        isLoading={isLoading}
        isError={isError}
        error={error}
        onRetry={refetch}
      >
        <FlatList
          data={pricingOptions?.filter(({ priceSettingId }) => priceSettingId !== inForce?.priceSettingId)}
          keyExtractor={({ priceSettingId }) => String(priceSettingId)}
          renderItem={({ item }) => <ChoosePricingLine pricing={item} onPress={choose} />}
          ListHeaderComponent={
            <View>
              {label(strings('OnDemandPricing.pricingSelection.selectedRate'))}
              <ChoosePricingLine pricing={inForce} disabled />
              <View style={styles.gap} />
              {label(strings('OnDemandPricing.pricingSelection.rateOptions'))}
            </View>
          }
          contentContainerStyle={styles.list}
        />
      </ListContainer>
    </View>
  );
}

function useTrackOpened(options: PricingOption[] | undefined, inForce?: PricingOption) {
  const { track } = useAnalytics();
  // A ref, since marking the event as sent needs no render. It is new with each mount, so opening
  // the screen again reports again.
  const isTold = useRef(false);
  useEffect(() => {
    // The effect runs anew whenever options or inForce change; only the first run with a non-empty
    // list gets past this line.
    if (isTold.current || !options?.length) return;
    isTold.current = true;
    // The count includes the rate in force: three options give 3, though the list has two rows.
    track(AnalyticsEvent.RateOptionsOpened, {
      optionCount: options.length,
      currentPriceSettingId: inForce?.priceSettingId,
    });
  }, [options, inForce, track]);
}

/** One rate, opened from a vehicle's sheet. */
export function PricingDetailsNewVehicleSheetScreen() {
  const styles = useStyles(sheet);
  const { params } = useRoute('PricingDetailsNewVehicleSheet');
  // An empty name leads to the fallback title as well. The header shows the name, so
  // PricingDetails is told to leave its title out.
  const name = params?.pricing?.pricingDetails?.name;
  return (
    <View style={styles.screen}>
      <Header title={name || strings('OnDemandPricing.pricingDetails.fallbackPricingName')} isInModal />
      <PricingDetails showTitle={false} />
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  list: { padding: spacing['5'] },
  gap: { height: spacing['7'] },
}));
