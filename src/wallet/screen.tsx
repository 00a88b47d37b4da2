/*
 * Draws the rider's wallet as one scrolling page: credit, tiles, rows that lead to other screens,
 * and payment methods. Payment asks for fresh data when it mounts, and for the cards whenever it
 * gains focus. Nothing is awaited: the parts read the results from the store and draw again when
 * these change. Payment also holds which dialog or PayPal account is open, and hands its children
 * callbacks to change that. Roaming takes away the balance and the rows, and the operator's
 * settings decide on the balance, the packages and the payment methods.
 */
import { useFocusEffect } from '@react-navigation/native';
import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import {
  selectAllSettings,
  selectBranchBalanceInfo,
  selectClosestBranch,
  selectCustomer,
} from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Retry, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { cardShadow } from '#/components/legacy/shadows';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { getCustomer } from '#/foundation/actions/auth';
import { getRentalAdditions } from '#/foundation/actions/map';
import { APCOPAY, CHECKOUT } from '#/foundation/constants';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { Balance } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { getDefaultBalance } from '#/foundation/texts/payment-labels';
import { strings } from '#/foundation/texts/translations';
import { getCreditCards, requestUnpaidInvoices } from '#/payment/actions';
import { BalanceInfo } from '#/payment/balance-tile';
import { countAvailableVouchers } from '#/payment/products/voucher-rules';
import { getConstraintVouchers } from '#/payment/products/vouchers';
import { PaypalModal } from '#/payment/sources/paypal-modal';
import { CreditCardItem, type PaypalAccount } from '#/payment/sources/source-card';
import { selectMissesCards } from '#/payment/state';
import { useNavigateToAddNewCard } from '#/payment/use-navigate-to-add-new-card';
import { type WalletColors, walletColor } from '#/payment/wallet-colors';
import { selectBusiness, selectBusinessMembership } from '#/profile/business/selectors';
import { getAllBusinesses } from '#/profile/business/state';
import { selectSelectedVehicle } from '#/rental/selectors';
import { BusinessView } from './business-view';
import { DamageProtectionModal } from './damage-protection';
import { InfoView, type TileKind, type TileRecord } from './info-view';
import type { WalletParams } from './returns';
import { RoamingActiveCard } from './roaming-card';
import { WalletTestID } from './test-ids';
import { useReturns } from './use-returns';

/**
 * Merges the wallet's route into the shared RouteParams interface, so that the types of navigation
 * know its parameters. The undefined lets other screens open the wallet without any.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    Payment: WalletParams | undefined;
  }
}

/** Only an answer can say that the rider is abroad: until then they are at home. */
const selectIsRoaming = ({ auth }: RootState) =>
  auth.checkIfUserIsInHomeCountry.isRoamingChecked && auth.checkIfUserIsInHomeCountry.isUserInRoaming;

/**
 * One shared object stands in for missing colours. A new {} on each call would count as a changed
 * selection and draw the wallet again after unrelated store updates.
 */
const noColors: WalletColors = {};
/**
 * The colour mode comes from the current palette and not from the state. In dark mode only the
 * dark entry is looked up: if it is missing, the result is noColors and not the light entry.
 */
const selectWalletColors = (state: RootState): WalletColors =>
  (selectAllSettings(state)[
    Colors.colors.COLORMODE ? 'theme.colors.wallet.dark' : 'theme.colors.wallet'
  ] as WalletColors) ?? noColors;

/** All that the rider has to pay with, and what they owe. */
export function Payment({ route }: { route: RouteOf<'Payment'> }) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const settings = useAppSelector(selectAllSettings);
  const isUserInRoaming = useAppSelector(selectIsRoaming);
  const customThemeColors = useAppSelector(selectWalletColors);
  const cards = useAppSelector(({ payment }) => payment.creditCards.cards);
  const businessCards = useAppSelector(({ payment }) => payment.businessCreditCards.businessCards);
  const business = useAppSelector(selectBusiness);
  const membership = useAppSelector(selectBusinessMembership);
  // One value for both dialogs, so the insurance and the business dialog can't be open together.
  const [dialog, setDialog] = useState<'insurance' | 'business' | null>(null);
  // Holds the account itself and not a flag: the modal needs to know which one was pressed, and
  // null means closed.
  const [openedPaypal, openPaypal] = useState<PaypalAccount | null>(null);
  const { packages, wallet } = settings.navigation;

  useBackButton(() => navigation.navigate('Map'));
  // A link can open the business dialog without a press on its tile, so this sets the dialog
  // directly and doesn't pass through openModal.
  useReturns(route, () => setDialog('business'));
  // The empty list makes this run once for each mount, not on each return to the screen. The cards
  // are left to the focus effect below, which also runs on the first focus.
  useEffect(() => {
    navigation.setParams({ isOpen: false });
    dispatch(getCustomer());
    // Those of a vehicle that is open on the map stay: it may come with an insurance that others don't have.
    if (!selectSelectedVehicle(getState()).id) dispatch(getRentalAdditions());
    dispatch(getAllBusinesses());
    dispatch(requestUnpaidInvoices());
    dispatch(getConstraintVouchers());
  }, []);
  // Riders are also sent back here because the operator has no card of theirs any more.
  useFocusEffect(useCallback(() => void dispatch(getCreditCards()), []));

  // Undoes both halves of openModal: the dialog in this component, and isOpen in the route's
  // parameters. Both dialogs close through here, which keeps the two in step.
  const closeModal = () => {
    setDialog(null);
    navigation.setParams({ isOpen: false });
  };
  // The rider's own business goes before a membership in another's. With both present, the dialog
  // shows the business and isGroupMine is true; with a membership alone, isGroupMine is false.
  const account = business || membership;
  // The account can disappear while its dialog is open: the rider has left the company, or the company has let
  // them go.
  useEffect(() => {
    // Closing sets the dialog to null, so the next run of this effect finds nothing to do and the
    // updates end there.
    if (!account && dialog === 'business') closeModal();
  }, [account, dialog]);
  // The record decides between showing and offering. An insurance tile with a record opens the
  // dialog on this screen; without one it leads to the Insurance screen, where isOpen and map
  // start as false.
  const openModal = (kind: TileKind, record: TileRecord) => {
    // Memberships come first because they have no dialog here: both of their cases lead to another
    // screen. After this branch the kind fits what setDialog accepts.
    if (kind === 'membership') {
      if (record) navigation.navigate('Subscriptions');
      else navigation.navigate('Membership', { isOpen: false, map: false });
    } else if (record) setDialog(kind);
    else navigation.navigate(kind === 'insurance' ? 'Insurance' : 'Business', { isOpen: false, map: false });
    navigation.setParams({ isOpen: true });
  };

  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={WalletTestID.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        {isUserInRoaming && <RoamingActiveCard />}
        {!isUserInRoaming && !settings.wallet.hideBalance && (
          <CustomerBalance
            offersPackages={packages}
            customThemeColors={customThemeColors}
            historyIcon={settings.customizations?.balanceHistoryIcon}
          />
        )}
        <InfoView
          openModal={openModal}
          isUserInRoaming={isUserInRoaming}
          customThemeColors={customThemeColors}
        />
        {!isUserInRoaming && (
          <Rows
            showsPackages={settings.wallet.hideBalance && packages}
            customThemeColors={customThemeColors}
          />
        )}
        {wallet && <Sources customThemeColors={customThemeColors} openPaypal={openPaypal} />}
      </ScrollView>
      <DamageProtectionModal isOpen={dialog === 'insurance'} closeModal={closeModal} cards={cards} />
      <BusinessView
        isOpen={dialog === 'business'}
        closeModal={closeModal}
        cards={businessCards}
        business={account}
        isGroupMine={Boolean(business)}
      />
      <PaypalModal
        isOpen={Boolean(openedPaypal)}
        closeModal={() => openPaypal(null)}
        openedPaypal={openedPaypal}
      />
    </ScreenSafeArea>
  );
}

interface CustomerBalanceProps {
  /**
   * Taken out by CustomerBalance, which turns it into the tile's button and disabled state. The
   * other fields are passed on to BalanceInfo as they are, so a field added here reaches it too.
   */
  offersPackages: boolean;
  customThemeColors: WalletColors;
  historyIcon?: string;
}

function CustomerBalance({ offersPackages, ...look }: CustomerBalanceProps) {
  const { balances } = useAppSelector(selectCustomer);
  const branch = useAppSelector(selectClosestBranch);
  // When this is a list whose first entry has a currency, that currency is shown in place of the
  // chosen balance's own.
  const branchBalances = useAppSelector(selectBranchBalanceInfo);
  // Stands in for a rider without balances: zero, in the currency of the closest branch. While no
  // branch is known, the currency stays undefined.
  const none: Balance = { value: 0, currency: branch?.currency };
  // Tries the default balance, then the first in the list, then none. Only null and undefined fall
  // through, so a default balance of 0 is kept even if a later one holds 5.
  const { value, currency, remainingMinutesValue } = getDefaultBalance(balances) ?? balances?.[0] ?? none;
  return (
    <BalanceInfo
      {...look}
      credit={value}
      currency={(Array.isArray(branchBalances) && branchBalances[0]?.currency) || currency}
      remainingMinutes={remainingMinutesValue}
      button={offersPackages}
      disabled={!offersPackages}
    />
  );
}

function Rows({
  showsPackages,
  customThemeColors,
}: {
  /**
   * True only if the balance is hidden and packages are offered. With a visible balance its tile
   * carries the button for packages, so the wallet doesn't offer them twice.
   */
  showsPackages: boolean;
  customThemeColors: WalletColors;
}) {
  const navigation = useAppNavigation();
  // Before the first answer there may be no vouchers. The count is then undefined and not 0, and
  // the row shows no number.
  const { vouchers, inProgress } = useAppSelector(({ voucher }) => voucher.getConstraintVouchers);
  // Selects the length and not the list, so a reload that brings as many invoices as before
  // doesn't draw the rows again.
  const unpaid = useAppSelector(({ payment }) => payment.unpaidInvoices.invoices.length);
  const { PRIMARY } = Colors.colors;
  // The operator's colour for the voucher icon, or the primary colour without one. The row for
  // unpaid invoices uses it too, while packages keep the primary colour.
  const iconColor = walletColor(customThemeColors, 'VOUCHERS_ICON', PRIMARY);
  return (
    <View>
      {showsPackages && (
        <Row
          icon="package"
          iconColor={PRIMARY}
          text={strings('Payment.packages')}
          onPress={() => navigation.navigate('Balance')}
          testID={WalletTestID.packagesRow}
        />
      )}
      <Row
        icon="voucher"
        iconColor={iconColor}
        text={strings('Vouchers.title')}
        count={vouchers && countAvailableVouchers(vouchers)}
        isLoading={inProgress}
        onPress={() => navigation.navigate('Vouchers')}
        testID={WalletTestID.vouchersRow}
      />
      {unpaid > 0 && (
        <Row
          icon="alert-triangle"
          iconColor={iconColor}
          text={strings('Balance.unpaidInvoices')}
          count={unpaid}
          onPress={() => navigation.navigate('Invoices')}
          testID={WalletTestID.unpaidInvoicesRow}
        />
      )}
    </View>
  );
}

interface RowProps {
  icon: string;
  iconColor: string;
  text: string;
  /**
   * Left out, the row has no number. A 0 is shown, because Row compares with undefined and doesn't
   * test for a truthy value.
   */
  count?: number;
  /**
   * Puts a spinner in place of the number and the arrow, and blocks presses meanwhile.
   */
  isLoading?: boolean;
  onPress(): void;
  testID: string;
}

function Row({ icon, iconColor, text, count, isLoading = false, onPress, testID }: RowProps) {
  const { PRIMARY, WHITE } = Colors.colors;
  const row = paymentStyles(Colors.colors);
  // The arrow points to where the next screen comes from, so it turns around in languages that are
  // written from right to left.
  const end: ReactNode = isLoading ? (
    <Spinner />
  ) : (
    <>
      {count !== undefined && (
        <Text style={[row.walletListButtonCount, { color: inkOn(WHITE, Colors.colors.GRAY) }]}>{count}</Text>
      )}
      <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={inkOn(WHITE, PRIMARY)} />
    </>
  );
  // The label joins the text and the count for screen readers: "Vouchers" with 3 is read as
  // "Vouchers, 3", and without a count as "Vouchers" alone, since undefined parts are filtered out
  // first.
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={[text, count].filter((part) => part !== undefined).join(', ')}
      disabled={isLoading}
      onPress={onPress}
      style={[row.walletListButton, cardShadow]}
      testID={testID}
    >
      <View style={row.walletListButtonLeft}>
        <Icon name={icon} size={32} color={inkOn(WHITE, iconColor)} />
        <Text style={row.walletListButtonText}>{text}</Text>
      </View>
      <View style={[row.walletListButtonRight, styles.end]}>{end}</View>
    </TouchableOpacity>
  );
}

interface SourcesProps {
  customThemeColors: WalletColors;
  /**
   * The opened account is kept in Payment, because the modal is drawn there, beside the scrolling
   * page and not inside it.
   */
  openPaypal(account: PaypalAccount): void;
}

/** The payment methods, which pay for rides that no credit covers. */
function Sources({ customThemeColors, openPaypal }: SourcesProps) {
  const dispatch = useAppDispatch();
  const { cards, inProgress } = useAppSelector(({ payment }) => payment.creditCards);
  const missesCards = useAppSelector(selectMissesCards);
  const provider = useAppSelector((state) => selectAllSettings(state)['payment.methods'].provider);
  const navigation = useAppNavigation();
  const navigateToAddNewCard = useNavigateToAddNewCard();
  // Remembers a press on the button until the effect below has dealt with it. It says nothing
  // about a card being saved.
  const [isAdding, setIsAdding] = useState(false);
  // The list is loaded again and again, also by the map and the menu: a press meanwhile waits for its end.
  useEffect(() => {
    // Without a load the press is handled right after it. During a load the effect stops here, and
    // runs again when inProgress turns false.
    if (!isAdding || inProgress) return;
    // Reset before leaving: if isAdding stayed true, the end of each later load would open the
    // card screen again.
    setIsAdding(false);
    // Riders who went elsewhere while the list was loading aren't pulled away from there. Their
    // press is dropped, not kept for their return.
    if (navigation.isFocused()) navigateToAddNewCard({ routeName: 'Payment' });
  }, [isAdding, inProgress]);
  // Needs both: a load that nobody waits for shows no spinner in the button, and a press without a
  // load needs none.
  const isWaiting = isAdding && inProgress;
  const text = paymentStyles(Colors.colors);
  const color = ink(walletColor(customThemeColors, 'ADD_CREDIT_CARD_ICON', Colors.colors.GREEN_100));
  // These two providers keep one card for each rider.
  const isReplacing = provider === CHECKOUT || provider === APCOPAY;
  return (
    <View style={styles.sources}>
      <Text accessibilityRole="header" style={text.cardsInfoTitle}>
        {strings('Balance.defaultPayment')}
      </Text>
      <Text style={[text.cardsInfoDescription, { color: ink(Colors.colors.GRAY_700) }]}>
        {strings('Balance.description')}
      </Text>
      {cards.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.carousel}
          contentContainerStyle={styles.cards}
        >
          {cards.map((card, index) => (
            <CreditCardItem
              key={card.id}
              card={card}
              index={index}
              openPaypal={openPaypal}
              defaultIndicatorColor={customThemeColors.CREDIT_CARD_DEFAULT_INDICATOR}
            />
          ))}
        </ScrollView>
      )}
      {missesCards && <Retry onPress={() => dispatch(getCreditCards())} />}
      <TouchableOpacity
        accessibilityRole="button"
        aria-busy={isWaiting}
        onPress={() => setIsAdding(true)}
        style={styles.add}
        testID={WalletTestID.addCardButton}
      >
        {isWaiting ? (
          <Spinner size={RING} color={color} />
        ) : (
          !isReplacing && (
            <View style={[styles.ring, { borderColor: color }]}>
              <Icon name="plus" size={13} color={color} />
            </View>
          )
        )}
        <Text style={[styles.addText, { color: ink() }]}>
          {strings(isReplacing ? 'Balance.replace' : 'Balance.addPaymentMethod')}
        </Text>
      </TouchableOpacity>
    </View>
  );
}

/**
 * Swiping back is turned off, so the gesture can't take riders to whichever screen came before.
 * The close button and the phone's back button both lead to the map.
 */
export const paymentNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Navigation.wallet',
    close: { onPress: () => navigation.navigate('Map'), testID: WalletTestID.closeButton },
  }),
  gestureEnabled: false,
});

/**
 * The page's side padding, which the carousel takes back with a negative margin. Its content adds
 * the same 25 again, so the first card lines up with the text above while later ones scroll to the
 * edge.
 */
const SIDE = 25;
/**
 * Shared by the ring around the plus and the spinner that replaces it, so the label beside them
 * doesn't move. Half of it, 11, makes the ring a circle.
 */
const RING = 22;

/**
 * Built once, when the module loads, so it holds only sizes and layout. Colours that depend on the
 * palette are added while drawing.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: SIDE, paddingBottom: 32 },
  end: { gap: 10 },
  sources: { marginTop: 32 },
  /** The cards run off the screen's edge, which shows that there are more. */
  carousel: { marginHorizontal: -SIDE, marginTop: 8 },
  cards: { paddingStart: SIDE, paddingVertical: 12 },
  add: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, alignSelf: 'flex-start' },
  ring: {
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  addText: { flexShrink: 1, fontSize: 16, fontWeight: '600' },
});
