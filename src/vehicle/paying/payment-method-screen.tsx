/*
 * Lets the rider pick the payer on two tabs, private sources and the business membership. Both
 * tabs read the stored balance to mark the current choice, and both finish a choice the same way:
 * report the change of mode, store the new balance, go back. The private tab also makes the tapped
 * source the default, because the first source is the one that pays. The selectors open this
 * screen with a tab parameter that matches their current mode.
 */
import { type ReactNode, useState } from 'react';
import { Image, type ImageSourcePropType, View } from 'react-native';
import { RentalPaymentTabRoute } from '#/backend/routes';
import { Tabs } from '#/components/tabs';
import { FlatList, Icon, PressableWithScale, Radio, StyleSheet, Text, useStyles } from '#/design';
import { Images } from '#/design/images';
import { APPLEPAY, BUSINESS, DEFAULT, GOOGLEPAY } from '#/foundation/constants';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { getBrandLabel } from '#/foundation/texts/payment-labels';
import { strings } from '#/foundation/texts/translations';
import { Header } from '#/onboarding/header';
import { setPaymentDefault, setSelectedBalance } from '#/payment/actions';
import { trackPaymentModeChanged } from '#/payment/analytics';
import { useNavigateToAddNewCard } from '#/payment/use-navigate-to-add-new-card';
import { useGetGroupMemberships } from './memberships';
import { formatPaymentCard, usePaymentCard } from './payment-method';

type Tab = (typeof RentalPaymentTabRoute)[keyof typeof RentalPaymentTabRoute];

/**
 * Adds this screen's parameters to the app's route types, so that useRoute and navigation calls
 * are checked against them. Undefined is allowed: the screen can be opened without parameters.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    RentalPaymentMethod: { tab?: Tab } | undefined;
  }
}

/** The screen for choosing who pays for the next ride, and from which source. A choice closes it. */
export function RentalPaymentMethodScreen() {
  const styles = useStyles(sheet);
  const { params } = useRoute('RentalPaymentMethod');
  // The parameter sets only the first tab; a missing tab, or anything but Business, opens the
  // private one. Later changes come from onIndexChange alone. The numbers 0 and 1 must match the
  // order of the routes below.
  const [index, setIndex] = useState(params?.tab === RentalPaymentTabRoute.Business ? 1 : 0);
  const routes = [
    { key: RentalPaymentTabRoute.Personal, title: strings('RentalPaymentMethod.personal.title') },
    { key: RentalPaymentTabRoute.Business, title: strings('RentalPaymentMethod.business.title') },
  ];
  return (
    <View style={styles.screen}>
      <Header title={strings('RentalPaymentMethod.title')} isInModal />
      <Tabs
        routes={routes}
        index={index}
        onIndexChange={setIndex}
        renderScene={(key: Tab) =>
          key === RentalPaymentTabRoute.Business ? <PaymentMethodBusiness /> : <PaymentMethodPersonal />
        }
        tabBarStyle={styles.tabs}
      />
    </View>
  );
}

/**
 * Shared by both tabs. The value serves to mark the chosen row and is also the previous mode in
 * the report of a change.
 */
const useStoredBalance = () => useAppSelector(({ payment }) => payment.selectedBalance);

function PaymentMethodPersonal() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const stored = useStoredBalance();
  const { paymentCards, defaultPaymentCard } = usePaymentCard();
  const addCard = useNavigateToAddNewCard();
  // A private source is marked only while the private balance is the stored one, so that a source
  // and the business row never appear chosen together.
  const isPersonal = stored === DEFAULT;
  // A source without an id can't be made the default, so tapping it does nothing and the screen
  // stays open. Otherwise the source becomes the default and the balance is set to private, which
  // also takes a rider who was paying by business back to private.
  const choose = ({ id: sourceId }: PaymentSource) => {
    if (!sourceId) return;
    dispatch(setPaymentDefault({ sourceId }));
    // The stored value here is the one from the last render, so the report names the mode that the
    // rider is leaving.
    trackPaymentModeChanged(stored, 'personal', 'payment_methods');
    dispatch(setSelectedBalance(DEFAULT));
    navigation.goBack();
  };
  // Passed as the list's footer, so it follows the last source and scrolls with the rows.
  const addRow = (
    <PressableWithScale accessibilityRole="button" onPress={() => addCard({})} style={styles.row}>
      <Icon name="Plus" size="4" />
      <Text variant="label.small">{strings('RentalPaymentMethod.personal.addPaymentMethod')}</Text>
    </PressableWithScale>
  );
  return (
    <FlatList
      data={paymentCards}
      isEmpty={false}
      keyExtractor={({ id }, index) => id ?? String(index)}
      itemSpacing="2"
      renderItem={({ item }) => (
        <RentalPaymentCard
          title={getBrandLabel(item)}
          subtitle={formatPaymentCard(item)}
          accessory={<PaymentTypeAccessory source={item} />}
          selected={isPersonal && item.id === defaultPaymentCard?.id}
          onPress={() => choose(item)}
        />
      )}
      ListFooterComponent={addRow}
      contentContainerStyle={styles.list}
    />
  );
}

function PaymentMethodBusiness() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const stored = useStoredBalance();
  const { data: memberships, isLoading, isError, error, refetch } = useGetGroupMemberships();
  // Unlike the private choice, this one names no source: business is a balance of its own, and the
  // default card stays as it was for a later switch back.
  const choose = () => {
    trackPaymentModeChanged(stored, 'business', 'payment_methods');
    dispatch(setSelectedBalance(BUSINESS));
    navigation.goBack();
  };
  // Shown in place of the list when the rider has no membership; its link leads to the Payment
  // screen.
  const empty = (
    <View style={styles.empty}>
      <Text color="text.sub" textAlign="center">
        {strings('RentalPaymentMethod.business.emptyState')}
      </Text>
      <PressableWithScale
        accessibilityRole="link"
        hitSlop={12}
        onPress={() => navigation.navigate('Payment')}
        style={styles.link}
      >
        <Text color="brand.base" style={styles.shrinking}>
          {strings('RentalPaymentMethod.business.joinBusiness')}
        </Text>
        <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" color="brand.base" />
      </PressableWithScale>
    </View>
  );
  // Only the first membership is offered, the same one whose name usePaymentMethodConfig puts in
  // the selectors. With three memberships the list still has one row, and with none it falls to
  // the empty state. A membership without a name is shown by its code.
  return (
    <FlatList
      data={memberships.slice(0, 1)}
      isLoading={isLoading}
      isError={isError}
      error={error}
      onRetry={refetch}
      ListEmptyComponent={empty}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item: { name, code } }) => (
        <RentalPaymentCard
          title={name || code}
          subtitle={strings('RentalPaymentMethod.business.payment')}
          accessory={
            <View style={styles.tile}>
              <Icon name="Briefcase" size={18} />
            </View>
          }
          selected={stored === BUSINESS}
          onPress={choose}
        />
      )}
      contentContainerStyle={styles.list}
    />
  );
}

/**
 * One row of either tab. The accessory is the picture at its leading edge, and the subtitle is
 * left out when there is none.
 */
interface RentalPaymentCardProps {
  title: string;
  subtitle?: string;
  accessory: ReactNode;
  selected: boolean;
  onPress(): void;
}

/**
 * The whole row acts as the radio button for screen readers, so the drawn Radio is hidden from
 * them. The label joins what there is: "Visa" and "•••• 4242" are read as "Visa, •••• 4242", and
 * without a subtitle just "Visa".
 */
function RentalPaymentCard({ title, subtitle, accessory, selected, onPress }: RentalPaymentCardProps) {
  const styles = useStyles(sheet);
  return (
    <PressableWithScale
      accessibilityRole="radio"
      accessibilityLabel={[title, subtitle].filter(Boolean).join(', ')}
      accessibilityState={{ checked: selected }}
      onPress={onPress}
      style={[styles.row, selected && styles.selected]}
    >
      {accessory}
      <View style={styles.texts}>
        <Text variant="label.small" numberOfLines={1}>
          {title}
        </Text>
        {subtitle ? (
          <Text variant="paragraph.xSmall" color="text.sub">
            {subtitle}
          </Text>
        ) : null}
      </View>
      <Radio selected={selected} aria-hidden />
    </PressableWithScale>
  );
}

/**
 * Keys must be in lower case, since the brand is lower-cased before the lookup.
 */
const brands: Record<string, ImageSourcePropType> = { visa: Images.visa, mc: Images.mastercard };

/**
 * The wallet types are tested before the brand, so an Apple Pay source backed by a Visa card shows
 * the Apple icon. After that "VISA" and "visa" find the same picture, while a missing or unlisted
 * brand gets the plain card icon.
 */
function PaymentTypeAccessory({ source: { type, brandNormalized } }: { source: PaymentSource }) {
  const styles = useStyles(sheet);
  if (type === APPLEPAY) return <Icon name="Apple" size="6" />;
  if (type === GOOGLEPAY) return <Icon name="Google" size="6" />;
  const picture = brands[brandNormalized?.toLowerCase() ?? ''];
  if (!picture) return <Icon name="CreditCard" size="6" />;
  return <Image source={picture} resizeMode="contain" style={styles.brand} />;
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  tabs: { marginHorizontal: spacing['4'], marginVertical: spacing['2'] },
  list: { padding: spacing['4'] },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    minHeight: spacing['14'],
    padding: spacing['3'],
    borderRadius: borderRadius.sm,
  },
  selected: { backgroundColor: colors.alpha.neutral[10] },
  texts: { flex: 1, gap: spacing['0.5'] },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.xs,
    backgroundColor: colors.bg.weak,
  },
  brand: { width: 38, height: 24 },
  empty: { alignItems: 'center', gap: spacing['3'], paddingTop: spacing['12'] },
  link: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  shrinking: { flexShrink: 1 },
}));
