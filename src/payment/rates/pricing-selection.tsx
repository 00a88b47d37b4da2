import { useEffect } from 'react';
import { FlatList, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { PricingSmallParsedText, useGeneratePriceString, useGetGrossNetPrice } from '#/components/pricing';
import { Figure, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { RouteOf } from '#/foundation/navigation';
import { useAppNavigation } from '#/foundation/navigation';
import type { PricingOption } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { getHeadlinePrice } from './rate-lines';

declare module '#/foundation/navigation' {
  interface RouteParams {
    PricingSelection: { pricingOptions: PricingOption[]; selectedPricing?: PricingOption };
  }
}

/** The rates of a vehicle, for the older sheets. */
export function PricingSelection({ route }: { route: RouteOf<'PricingSelection'> }) {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  const { pricingOptions = [], selectedPricing } = route.params ?? {};
  useEffect(() => {
    track(AnalyticsEvent.RateOptionsOpened, {
      optionCount: pricingOptions.length,
      currentPriceSettingId: selectedPricing?.priceSettingId,
    });
  }, []);

  const open = (pricing: PricingOption) =>
    navigation.navigate('PricingDetails', { pricing, updatePricing: true });
  const label = (text: string) => (
    <Text variant="subheading.xSmall" fontWeight="bold" color="text.sub">
      {text}
    </Text>
  );
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {label(strings('OnDemandPricing.pricingSelection.selectedRate'))}
      <ChoosePricingLine pricing={selectedPricing} onPress={open} />
      <View style={styles.gap} />
      {label(strings('OnDemandPricing.pricingSelection.rateOptions'))}
      <FlatList
        data={pricingOptions.filter(
          ({ priceSettingId }) => priceSettingId !== selectedPricing?.priceSettingId,
        )}
        keyExtractor={({ priceSettingId }) => String(priceSettingId)}
        renderItem={({ item }) => <ChoosePricingLine pricing={item} onPress={open} />}
      />
    </SafeAreaView>
  );
}

interface ChoosePricingLineProps {
  /** The rate, absent while none is in force: then there is nothing to open. */
  pricing?: PricingOption;
  onPress?(pricing: PricingOption): void;
  disabled?: boolean;
}

/** One rate: its name, what it charges, and the price by which it is compared. */
export function ChoosePricingLine({
  pricing,
  onPress,
  disabled = !pricing || !onPress,
}: ChoosePricingLineProps) {
  const styles = useStyles(sheet);
  const { name } = pricing?.pricingDetails ?? {};
  const price = getHeadlinePrice(pricing, useGetGrossNetPrice());
  const describe = useGeneratePriceString();
  return (
    <PressableWithScale
      accessibilityRole="button"
      disabled={disabled}
      onPress={() => pricing && onPress?.(pricing)}
      style={styles.line}
    >
      <View style={styles.texts}>
        <Text variant="label.large">
          {name || strings('OnDemandPricing.pricingDetails.fallbackPricingName')}
        </Text>
        <PricingSmallParsedText variant="paragraph.small" color="text.soft">
          {describe(pricing)}
        </PricingSmallParsedText>
      </View>
      {price ? <Figure value={price} /> : null}
      {!disabled && <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size={22} color="icon.soft" />}
    </PressableWithScale>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  screen: {
    flex: 1,
    paddingTop: spacing['4'],
    paddingHorizontal: spacing['5'],
    backgroundColor: colors.bg.white,
  },
  gap: { height: spacing['7'] },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['2'],
    paddingVertical: spacing['4'],
    borderBottomWidth: 1,
    borderBottomColor: colors.stroke.soft,
  },
  texts: { flex: 1 },
}));
