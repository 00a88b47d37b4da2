/*
 * Shows the packages on offer as a row of cards and, below it, what speaks for the chosen one. The
 * choice belongs to the parent: it comes in as `selectedPackage` and goes out through
 * `setPackage`, both for the first pick made by the effect and for each press on a card. The same
 * list in the store serves new riders and the catalogue, split by the `signup` mark. `Benefits`
 * appears only once the parent has handed a choice back.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { ProductPackage } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { selectPackages } from '../packages';
import { BenefitBulletPoint, CheckCircle, type ProductColors, productColor } from './benefit';
import { discountOf, firstChoice, gainOf, priceOf, validityOf } from './offer';

interface PackagesViewProps {
  selectedPackage?: ProductPackage;
  /**
   * Called with undefined when there is nothing on offer to pick from.
   */
  setPackage(offer?: ProductPackage): void;
  /** Shows what new riders may begin with, in place of everything else. */
  isSignUp?: boolean;
  customThemeColors?: ProductColors;
}

/** The credit and minutes that riders can buy, with what speaks for the chosen offer. */
export function PackagesView({
  selectedPackage,
  setPackage,
  isSignUp = false,
  customThemeColors = {},
}: PackagesViewProps) {
  const { track } = useAnalytics();
  const packages = useAppSelector(selectPackages);
  // A package without the mark counts as not for sign-up, so it appears in the catalogue and never
  // among the offers for new riders.
  const offers = packages.filter(({ signup = false }) => signup === isSignUp);

  // Picks for the rider as long as the parent has no choice: of three offers the second, of two
  // the first. It runs when the packages or the mode change, so clearing the choice alone does not
  // bring a new pick.
  useEffect(() => {
    if (!selectedPackage) setPackage(firstChoice(offers));
  }, [packages, isSignUp]);

  // This return has to stay below the hooks, which must run in the same order in every render.
  if (!offers.length) {
    return <Text style={[styles.none, { color: ink() }]}>{strings('Balance.noPackages')}</Text>;
  }
  // Only a press on another card is tracked as a view, and the first pick made by the effect is
  // not. The parent is told of every press, also one on the chosen card.
  const choose = (offer: ProductPackage) => {
    if (offer.code !== selectedPackage?.code) {
      const context = isSignUp ? 'signup_fee' : 'catalogue';
      track(AnalyticsEvent.ProductViewed, { productType: 'package', owned: false, context });
    }
    setPackage(offer);
  };
  return (
    <View style={styles.view}>
      {!isSignUp && (
        <Text accessibilityRole="header" style={[styles.heading, { color: ink() }]}>
          {strings('Balance.chooseAmount')}
        </Text>
      )}
      <ScrollView
        horizontal
        accessibilityRole="radiogroup"
        showsHorizontalScrollIndicator={false}
        style={styles.carousel}
        contentContainerStyle={styles.cards}
      >
        {offers.map((offer) => (
          <PackageCard
            key={offer.code}
            offer={offer}
            isChosen={offer.code === selectedPackage?.code}
            colors={customThemeColors}
            onPress={() => choose(offer)}
          />
        ))}
      </ScrollView>
      {selectedPackage && <Benefits offer={selectedPackage} colors={customThemeColors} />}
    </View>
  );
}

interface PackageCardProps {
  offer: ProductPackage;
  isChosen: boolean;
  colors: ProductColors;
  onPress(): void;
}

/**
 * The badge and the struck-out price follow different fields: the badge needs a discount above 0,
 * the old price needs `discounted`. An offer with only `discount` set therefore shows the badge
 * without an old price.
 */
function PackageCard({ offer, isChosen, colors, onPress }: PackageCardProps) {
  const { GRAY, GRAY_400, ORANGE_100, PRIMARY, SUCCESS, WHITE } = Colors.colors;
  const { code, name, currency, price, discounted, highlight } = offer;
  const discount = discountOf(offer);
  // Colours both the border and the tick of the chosen card. The other cards have a border of the
  // same width in the card's own colour, so choosing one moves nothing.
  const mark = productColor(colors, 'ACTIVE_PACKAGE_BORDER_AND_ICON', SUCCESS);
  // The discount badge and the popular bar share one operator setting and differ only in the
  // fallback, orange for the badge and the primary colour for the bar.
  const badge = productColor(colors, 'MOST_POPULAR_LABEL', ORANGE_100);
  const label = productColor(colors, 'MOST_POPULAR_LABEL', PRIMARY);
  // Worked out against `WHITE` because that is the card's background, whatever the colour of the
  // screen behind it.
  const text = { color: inkOn(WHITE, Colors.colors.BLACK) };
  return (
    <TouchableOpacity
      accessibilityRole="radio"
      aria-checked={isChosen}
      onPress={onPress}
      style={[styles.card, { backgroundColor: WHITE, borderColor: isChosen ? mark : WHITE }]}
    >
      {discount > 0 && (
        <View style={[styles.discount, { backgroundColor: badge }]}>
          <Text style={[styles.small, styles.rebate, { color: labelOn(badge, WHITE) }]}>-{discount}%</Text>
        </View>
      )}
      {isChosen ? (
        <CheckCircle color={mark} size={22} />
      ) : (
        <View style={[styles.ring, { borderColor: GRAY_400 }]} />
      )}
      <View style={styles.prices}>
        {discounted && (
          <Text style={[styles.oldPrice, { color: inkOn(WHITE, GRAY) }]}>
            {getPriceWithCurrency(price, currency)}
          </Text>
        )}
        <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.price, text]}>
          {limitTextLength(getPriceWithCurrency(priceOf(offer), currency, discounted ? 2 : 0), 15)}
        </Text>
      </View>
      <Text numberOfLines={2} style={[styles.name, text]}>
        {name || code}
      </Text>
      {highlight && (
        <View style={[styles.popular, { backgroundColor: label }]}>
          <Text
            adjustsFontSizeToFit
            numberOfLines={1}
            style={[styles.small, { color: labelOn(label, WHITE) }]}
          >
            {strings('Balance.popular')}
          </Text>
        </View>
      )}
    </TouchableOpacity>
  );
}

/**
 * Gathers the lines in a fixed order, the operator's own description first, and leaves out those
 * that do not apply to the offer.
 */
function Benefits({ offer, colors }: { offer: ProductPackage; colors: ProductColors }) {
  const { description, highlight, redeemLimitByUser = 0 } = offer;
  const gain = gainOf(offer);
  // Entries may be empty, null or false and are dropped when drawn. The description 'Ride now; No
  // fees;' gives two lines and an empty third, which is skipped. The closing line is there for
  // every offer.
  const lines = [
    ...(description ?? '').split(';').map((line) => line.trim()),
    gain && (
      <Text>
        {`${gain.before} `}
        <Text style={styles.bold}>{gain.amount}</Text>
        {` ${gain.after}`}
      </Text>
    ),
    highlight && strings('Packages.mostPopular'),
    redeemLimitByUser > 0 && strings('Packages.redeemLimitByUser', { redeemLimitByUser }),
    validityOf(offer),
    strings('Packages.packagesDescription'),
  ];
  // The key is the place in the full list, with skipped entries counted, so a line keeps its key
  // when another entry before it turns empty.
  return (
    <View style={styles.benefits}>
      {lines.map((line, place) =>
        // biome-ignore lint/suspicious/noArrayIndexKey: each line has its place
        line ? <BenefitBulletPoint key={place} text={line} customThemeColors={colors} /> : null,
      )}
    </View>
  );
}

/**
 * The row of cards reaches this far beyond the view on both sides and gets the same amount back as
 * inner padding, so the first card still starts in line with the heading. The two must stay equal.
 */
const SIDE = 25;

/**
 * Corners and edges are named by start and end, not left and right, so the badge changes sides
 * where the layout runs from right to left. The discount and popular labels lie over the card,
 * whose larger top and bottom padding leaves room for them. The ring is 22 wide, like the tick
 * that replaces it, so the prices stay in place when a card is chosen.
 */
const styles = StyleSheet.create({
  view: { marginTop: 28 },
  none: { marginTop: 40, textAlign: 'center', fontSize: 16 },
  heading: { fontSize: 18, fontWeight: '700' },
  /** The cards run off the screen's edge, which shows that there are more. */
  carousel: { marginHorizontal: -SIDE },
  cards: { flexGrow: 1, justifyContent: 'center', gap: 12, paddingHorizontal: SIDE, paddingVertical: 16 },
  card: {
    width: 120,
    minHeight: 172,
    alignItems: 'center',
    gap: 8,
    paddingTop: 24,
    paddingBottom: 30,
    paddingHorizontal: 8,
    borderRadius: 8,
    borderWidth: 2,
    ...cardShadow,
  },
  discount: {
    position: 'absolute',
    top: 0,
    end: 0,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderTopEndRadius: 5,
    borderBottomStartRadius: 8,
  },
  small: { fontSize: 11, fontWeight: '700', textAlign: 'center' },
  /** The sign stands before the number, also where texts run from right to left. */
  rebate: { writingDirection: 'ltr' },
  ring: { width: 22, height: 22, borderRadius: 11, borderWidth: 2 },
  prices: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  oldPrice: { fontSize: 13, textDecorationLine: 'line-through', fontVariant: ['tabular-nums'] },
  price: { fontSize: 20, fontWeight: '700', fontVariant: ['tabular-nums'] },
  name: { fontSize: 13, textAlign: 'center' },
  popular: {
    position: 'absolute',
    bottom: 0,
    start: 0,
    end: 0,
    paddingVertical: 3,
    paddingHorizontal: 4,
    borderBottomStartRadius: 5,
    borderBottomEndRadius: 5,
  },
  benefits: { gap: 12, marginTop: 8 },
  bold: { fontWeight: '700' },
});
