import { useState } from 'react';
import { StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { selectShowGrossPrice } from '#/backend/auth/selectors';
import { writePrice } from '#/booking-request/prices';
import { Icon } from '#/components/icon-font';
import { Button, Text, Title } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Picture } from '#/design';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import type { AvailableCategory, CategoryAppProperties, RentalRequirement } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { cardFace, cardInk } from './look';

/** A kind of vehicle as it is offered for the period. */
export interface Offer extends AvailableCategory {
  notAvailable?: boolean;
  grossPrice?: number;
  netPrice?: number;
  currency?: string;
  pricing?: { distancePrice?: DistancePrice | null } | null;
}

export interface DistancePrice {
  /** "KILOMETERS" or "MILES". */
  unit?: string;
  rate?: { rate?: number; included?: number } | null;
}

export const getDistanceUnitShort = ({ unit }: DistancePrice) => (unit === 'MILES' ? 'mi' : 'km');

interface PricingProps {
  category: Offer;
  /** The text's colour, for a card that stays white where the operator is dark. */
  textColor?: string;
}

export function VehicleTypePricing({ category, textColor }: PricingProps) {
  const [isExplained, setIsExplained] = useState(false);
  const showGrossPrice = useAppSelector(selectShowGrossPrice);
  const { currency } = category;
  const distancePrice = category.pricing?.distancePrice ?? {};
  const { included, rate } = distancePrice.rate ?? {};
  const unit = getDistanceUnitShort(distancePrice);
  const color = { color: textColor ?? cardInk(Colors.colors.GRAY_1000) };
  const amount = showGrossPrice ? category.grossPrice : category.netPrice;
  const price =
    writePrice(amount, currency) + strings(showGrossPrice ? 'Bookings.inclVat' : 'Bookings.exclVat');
  if (!included) {
    return (
      <Text style={[styles.price, color]}>
        {price}
        {rate ? stringsWithPrices('Bookings.distancePrice', currency, { price: rate }, { unit }) : null}
      </Text>
    );
  }
  return (
    <>
      <TouchableOpacity
        accessibilityRole="button"
        aria-expanded={isExplained}
        hitSlop={8}
        onPress={() => setIsExplained(!isExplained)}
        style={styles.row}
      >
        <Icon name="info" size={18} color={textColor ?? cardInk()} />
        <Text style={[styles.price, color]}>
          {price}
          {strings('Bookings.includedDistance', { included, unit })}
        </Text>
      </TouchableOpacity>
      {isExplained ? (
        <Text style={[styles.price, color]}>
          {stringsWithPrices(
            'Bookings.includedAdditionalInfo',
            currency,
            { rate: rate ?? 0 },
            { included, unit },
          )}
        </Text>
      ) : null}
    </>
  );
}

interface Props {
  category: Offer;
  appProperties?: CategoryAppProperties | null;
  /** What the rider still has to do before they can book; only where the operator shows it. */
  requirements: RentalRequirement[];
  selectVehicle(offer: Offer): void;
  selectAlternativeVehicle(offer: Offer): void;
  showRequirements(requirements: RentalRequirement[]): void;
  selectButtonTestID: string;
}

export function VehicleTypeCard(props: Props) {
  const { category, appProperties } = props;
  const { width, height } = useWindowDimensions();
  return (
    <View style={[styles.card, { backgroundColor: cardFace() }]}>
      <View style={styles.texts}>
        {appProperties?.name ? (
          <Title style={[styles.title, { color: cardInk(), fontSize: Math.max(16, height * 0.021) }]}>
            {appProperties.name}
          </Title>
        ) : null}
        <VehicleTypePricing category={category} />
        <CardAction {...props} />
      </View>
      {appProperties?.image ? (
        <Picture
          source={appProperties.image}
          contentFit="contain"
          priority="high"
          style={{ width: width * 0.4, height: width * 0.25 }}
        />
      ) : null}
    </View>
  );
}

function CardAction({
  category,
  requirements,
  selectVehicle,
  selectAlternativeVehicle,
  showRequirements,
  selectButtonTestID,
}: Props) {
  const { BLACK_500, BLUE_100, DANGER, GRAY_700 } = Colors.colors;
  const arrow = <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={21} color={cardInk(GRAY_700)} />;
  if (category.notAvailable) {
    const color = inkOn(cardFace(), DANGER);
    return (
      <View style={[styles.unavailable, { borderColor: color }]}>
        <Text style={[styles.unavailableText, { color }]}>
          {strings('Bookings.notAvailableBookingLabel')}
        </Text>
      </View>
    );
  }
  if (category.alternative && !requirements.length) {
    return (
      <View style={styles.elsewhere}>
        <Text style={[styles.heading, { color: cardInk() }]}>{strings('Bookings.alternativeOptions')}</Text>
        <TouchableOpacity
          accessibilityRole="button"
          hitSlop={10}
          onPress={() => selectAlternativeVehicle(category)}
          style={styles.row}
          testID={selectButtonTestID}
        >
          <Icon name="map-pin" size={18} color={cardInk(BLUE_100)} />
          <Text style={[styles.price, { color: cardInk() }]}>{strings('Bookings.differentLocation')}</Text>
          {arrow}
        </TouchableOpacity>
      </View>
    );
  }
  return (
    <Button
      title={strings(requirements.length ? 'Status.requirements' : 'Bookings.selectBookingButtonTitle')}
      onPress={() => (requirements.length ? showRequirements(requirements) : selectVehicle(category))}
      iconAfterText
      containerStyles={[styles.select, { backgroundColor: cardFace(), borderColor: BLACK_500 }]}
      textStyles={{ color: cardInk() }}
      testID={selectButtonTestID}
    >
      {arrow}
    </Button>
  );
}

const styles = StyleSheet.create({
  card: {
    width: '98%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginBottom: 15,
    paddingVertical: 16,
    paddingStart: 20,
    paddingEnd: 8,
    borderRadius: 7,
    ...cardShadow,
  },
  /** On a small phone, the button reaches over the picture. */
  texts: { flex: 1, gap: 6, zIndex: 1 },
  title: { fontWeight: '600' },
  price: { flexShrink: 1, fontSize: 14, lineHeight: 19, fontWeight: '500' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  unavailable: { width: 110, alignItems: 'center', marginTop: 12, paddingVertical: 6, borderWidth: 1 },
  unavailableText: { fontSize: 13 },
  elsewhere: { gap: 8, marginTop: 12 },
  heading: { fontSize: 14, fontWeight: '700' },
  select: {
    alignSelf: 'flex-start',
    minHeight: 44,
    marginTop: 16,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 6,
  },
});
