import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { PricingSmallParsedText, useGeneratePriceString, useGetGrossNetPrice } from '#/components/pricing';
import { Colors } from '#/design/theming/legacy-palette';
import { NavigationService } from '#/foundation/navigation';
import type { PriceAmount, PricingOption } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';

interface Props {
  onDemandPricing?: PricingOption | null;
  estimatedPrice?: PriceAmount | null;
  context?: 'preview' | 'active_rental';
}

/** What the ride costs in one line, and the way to all that it can cost. */
export function PricingDetailsButton({ onDemandPricing, estimatedPrice, context = 'preview' }: Props) {
  const describe = useGeneratePriceString();
  const getAmount = useGetGrossNetPrice();
  if (!onDemandPricing) return null;
  const price =
    estimatedPrice == null
      ? describe(onDemandPricing)
      : stringsWithPrices('OnDemandPricing.estimatedPrice', onDemandPricing.pricingDetails?.currency, {
          amount: getAmount(estimatedPrice),
        });
  const quiet = ink(Colors.colors.GRAY_1000);
  return (
    <View style={styles.row}>
      <View style={styles.box}>
        <Icon name="coins" size={20} color={ink()} />
      </View>
      <TouchableOpacity
        accessibilityRole="button"
        onPress={() => NavigationService.navigate('PricingDetails', { pricing: onDemandPricing, context })}
        style={styles.texts}
      >
        <PricingSmallParsedText
          variant="label.medium"
          color={ink()}
          // The price takes one line, but may need two for large text on a small phone.
          numberOfLines={2}
          parseSm={{ variant: 'paragraph.small', color: quiet }}
        >
          {price}
        </PricingSmallParsedText>
        <View style={styles.more}>
          <Text style={[styles.label, { color: quiet }]}>
            {strings('OnDemandPricing.pricingDetailsButtonLabel')}
          </Text>
          <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={14} color={quiet} />
        </View>
      </TouchableOpacity>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  box: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minHeight: 44, justifyContent: 'center' },
  more: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  label: { fontSize: 12, lineHeight: 16 },
});
