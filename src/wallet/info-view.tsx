import { StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { ANY_VEHICLE, useGetRentalAdditionsQuery } from '#/backend/queries';
import { findCurrent, useGetUserSubscriptionsQuery } from '#/backend/queries/subscriptions';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import { INSURANCE } from '#/foundation/constants';
import type { BusinessGroup, UserSubscriptionRecord } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { STATUS_BADGE_MAP } from '#/payment/memberships/standing';
import type { WalletColors } from '#/payment/wallet-colors';
import {
  selectBusiness,
  selectBusinessMembership,
  selectBusinessRequest,
  selectSettings,
} from '#/profile/business/selectors';
import { selectInsurance, selectIsInsuranceActiveSettings } from '#/rental/insurance';

export type TileKind = 'membership' | 'insurance' | 'business';
/** What the rider has of a tile's offer; nothing yet is false or null. */
export type TileRecord = UserSubscriptionRecord | BusinessGroup | boolean | null;

interface Tile {
  kind: TileKind;
  iconName: string;
  colorKey: keyof WalletColors;
  text: string;
  badge?: string;
  record: TileRecord;
}

/** The tiles for what the operator offers beside credit, with what the rider has of it. */
function useTiles(isUserInRoaming: boolean): Tile[] {
  const { data: subscriptions } = useGetUserSubscriptionsQuery();
  const accounts = useAppSelector(selectSettings) || undefined;
  const isInsuranceOffered = useAppSelector(selectIsInsuranceActiveSettings);
  // The tile keeps its place while the operator is asked: it would push the others from under the finger.
  const { data: additions, isLoading } = useGetRentalAdditionsQuery(ANY_VEHICLE);
  const isInsured = useAppSelector(selectInsurance);
  const hasInsurance = isLoading || isInsured || additions?.some(({ code }) => code === INSURANCE);
  const business = useAppSelector(selectBusiness);
  const membership = useAppSelector(selectBusinessMembership);
  const request = useAppSelector(selectBusinessRequest);
  const subscription = findCurrent(subscriptions) ?? null;
  const status = subscription && STATUS_BADGE_MAP[subscription.state]?.labelKey;
  const active = strings('Payment.active').toUpperCase();

  const tiles: (Tile | false | undefined)[] = [
    accounts?.subscriptions.active &&
      !isUserInRoaming && {
        kind: 'membership',
        iconName: 'users',
        colorKey: 'MEMBERSHIP_ICON',
        text: strings('Membership.membership'),
        badge: status ? strings(status) : undefined,
        record: subscription,
      },
    hasInsurance &&
      isInsuranceOffered && {
        kind: 'insurance',
        iconName: 'shield',
        colorKey: 'INSURANCE_ICON',
        text: strings('Insurance.insurance'),
        badge: isInsured ? active : undefined,
        record: isInsured,
      },
    accounts?.businessAccounts.active &&
      accounts.businessAccounts.showInWallet && {
        kind: 'business',
        iconName: 'briefcase',
        colorKey: 'BUSINESS_ICON',
        text: strings('BusinessAccount.business'),
        badge:
          business || membership ? active : request ? strings('Payment.pending').toUpperCase() : undefined,
        record: business || membership,
      },
  ];
  return tiles.filter((tile) => !!tile);
}

interface InfoViewProps {
  openModal(kind: TileKind, record: TileRecord): void;
  isUserInRoaming: boolean;
  customThemeColors: WalletColors;
}

export function InfoView({ openModal, isUserInRoaming, customThemeColors }: InfoViewProps) {
  const tiles = useTiles(isUserInRoaming);
  const { width, fontScale } = useWindowDimensions();
  if (!tiles.length) return null;
  const { BLACK_100, PRIMARY } = Colors.colors;
  const singleButton = tiles.length === 1 || (width - 50) / tiles.length < NARROWEST * fontScale;
  const iconColor = (key: keyof WalletColors) =>
    customThemeColors[key] ? checkIfValueIsHexColor(customThemeColors[key]) || BLACK_100 : PRIMARY;
  return (
    <View
      style={[
        styles.row,
        singleButton && styles.column,
        { gap: tiles.length > 2 ? 10 : 20 },
        isUserInRoaming && styles.roaming,
      ]}
    >
      {tiles.map(({ kind, iconName, colorKey, text, badge, record }) => (
        <WalletIconButton
          key={kind}
          iconName={iconName}
          text={text}
          active={Boolean(badge)}
          activeText={badge}
          activeColor={
            checkIfValueIsHexColor(customThemeColors.ACTIVE_LABEL) || (singleButton ? BLACK_100 : PRIMARY)
          }
          customIconColor={iconColor(colorKey)}
          singleButton={singleButton}
          onPress={() => openModal(kind, record)}
        />
      ))}
    </View>
  );
}

interface WalletIconButtonProps {
  iconName: string;
  text: string;
  onPress?(): void;
  active?: boolean;
  activeText?: string;
  activeColor: string;
  customIconColor: string;
  /** The tile has the whole row. */
  singleButton?: boolean;
}

export function WalletIconButton({
  iconName,
  text,
  onPress,
  active = false,
  activeText,
  activeColor,
  customIconColor,
  singleButton = false,
}: WalletIconButtonProps) {
  const { GRAY, WHITE } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={[text, active && activeText].filter(Boolean).join(', ')}
      onPress={onPress}
      style={[styles.tile, singleButton ? styles.wide : styles.box, { backgroundColor: WHITE }]}
    >
      <Icon name={iconName} size={28} color={inkOn(WHITE, customIconColor)} />
      <Text
        adjustsFontSizeToFit
        numberOfLines={1}
        style={[singleButton ? styles.wideText : styles.boxText, { color: inkOn(WHITE, GRAY) }]}
      >
        {text}
      </Text>
      {active && (
        <View style={[singleButton ? styles.tag : styles.strip, { backgroundColor: activeColor }]}>
          <Text numberOfLines={1} style={[styles.badgeText, { color: labelOn(activeColor, WHITE) }]}>
            {activeText}
          </Text>
        </View>
      )}
    </TouchableOpacity>
  );
}

/** Points of a row that a tile needs for its name in the longest language. Narrower ones lie below each other. */
const NARROWEST = 108;

const badge = { position: 'absolute', bottom: 0, justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 30 },
  column: { flexDirection: 'column' },
  roaming: { marginBottom: 20 },
  tile: { flexGrow: 1, flexShrink: 1, borderRadius: 8, ...cardShadow },
  box: {
    flexBasis: 165,
    height: 104,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 6,
    paddingBottom: 12,
  },
  boxText: { fontSize: 14, fontWeight: '600', textAlign: 'center' },
  wide: { height: 65, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 20 },
  wideText: { flexShrink: 1, fontSize: 18, fontWeight: '600' },
  strip: { ...badge, start: 0, end: 0, height: 16, borderBottomStartRadius: 8, borderBottomEndRadius: 8 },
  tag: { ...badge, end: 0, width: 88, height: 14, borderTopStartRadius: 8, borderBottomEndRadius: 8 },
  badgeText: { fontSize: 8, fontWeight: '700', textAlign: 'center' },
});
