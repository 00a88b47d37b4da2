/*
 * Decides what a vehicle's sheet has to say and draws it as a coloured banner. One hook builds the
 * entries in order of rank. The handle takes the first one that shows and finds its component in a
 * table by key, and each banner then looks up its own entry again for its colour and as a check.
 * The requirements banner is exported too, so it can also stand among the sheet's cards.
 */
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { Banner, Button, type Color, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { inkOn } from '#/design/tokens/colors';
import { REWARDED } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { useActiveReservation, useSheetNavigation, useVehicleSheetParams } from '#/map/sheets';
import { selectIsVehicleDiscounted } from '#/rental/selectors';
import { useExtendReservation } from '../extend-reservation';
import { useVehicleDiscount } from '../rates/vehicle-pricing';
import { useVehicleRentalRequirements } from '../rental-requirements';
import { useReservationCountdown } from '../reservation-countdown';
import { ActiveReservationTestID } from '../reservation-test-ids';
import { useTrackVehicleSheetAction } from '../tracking';
import { useVehiclePreviewLoading } from './loading';

type BannerKey = 'requirements' | 'activeReservation' | 'discount';
interface BannerEntry {
  key: BannerKey;
  show: boolean;
  color: Color;
}

const isRewarded = (benefits?: string[]) => benefits?.includes(REWARDED) ?? false;

/** All that a vehicle can have to say, the most pressing first. */
function useVehicleBanners(): BannerEntry[] {
  const { vehicleId } = useVehicleSheetParams();
  const { data: vehicle } = useSelectedVehicle(vehicleId);
  const { displayRequirements } = useVehicleRentalRequirements();
  const { isActiveReservation, isReservationForSelectedVehicle } = useActiveReservation();
  const { discountPercentage, discountValue } = useVehicleDiscount(vehicleId);
  const isDiscounted = useAppSelector(selectIsVehicleDiscounted);
  // One of three sources is enough: the flag in the store, a percentage or value, or the reward
  // among the benefits. A discount of 0 counts as none.
  const isCheaper =
    isDiscounted || Boolean(discountPercentage || discountValue) || isRewarded(vehicle?.benefits);
  // The order is the rank, because the first entry that shows wins: a reserved vehicle that is
  // also discounted gets the reservation banner. The discount checks the requirements itself as
  // well, so a lookup by key also finds it hidden while they show. The reservation has no such
  // check: its entry can say show while the requirements hold the handle.
  return [
    { key: 'requirements', show: displayRequirements, color: 'state.warning.base' },
    {
      key: 'activeReservation',
      show: isActiveReservation && isReservationForSelectedVehicle,
      color: 'state.success.dark',
    },
    { key: 'discount', show: !displayRequirements && isCheaper, color: 'state.success.dark' },
  ];
}

/**
 * Gives undefined when nothing shows.
 */
export const useActiveVehicleBanner = () => useVehicleBanners().find(({ show }) => show);
/**
 * Finds the entry whether it shows or not, so callers must check its show flag themselves.
 */
export const useVehicleBannerConfig = (key: BannerKey) =>
  useVehicleBanners().find((entry) => entry.key === key);

/** The one banner above the sheet. Its colour goes on behind the sheet's round corners. */
export function VehicleHandleBanner({ vehicleId }: { vehicleId?: number }) {
  const styles = useStyles(sheet);
  const active = useActiveVehicleBanner();
  const { isSheetLoading } = useVehiclePreviewLoading(vehicleId);
  // While the sheet loads, even a banner that is due stays away, so it doesn't stand above the
  // grey shapes.
  if (!active || isSheetLoading) return null;
  const BannerOfKind = banners[active.key];
  return (
    <View style={styles.slot}>
      <BannerOfKind />
    </View>
  );
}

/**
 * The caller's style comes last, so it wins where both set the same property.
 */
function VehicleBannerRoot({ style, ...props }: ComponentProps<typeof Banner>) {
  return <Banner {...props} style={[useStyles(sheet).banner, style]} />;
}

const Line = ({ children }: { children: string }) => (
  <Text variant="paragraph.small" color="text.white" numberOfLines={1} style={{ flex: 1 }}>
    {children}
  </Text>
);

/** Stands for the time in the operator's sentence: where that is too long, its words give way and the time stays. */
const MARK = '\n';

/**
 * An empty piece draws nothing at all. An empty text would still take the row's gap beside the
 * time.
 */
const Words = ({ children }: { children?: string }) =>
  children ? (
    <Text variant="paragraph.small" color="text.white" numberOfLines={1} style={{ flexShrink: 1 }}>
      {children}
    </Text>
  ) : null;

function VehicleActiveReservationBanner() {
  const entry = useVehicleBannerConfig('activeReservation');
  const { reservation } = useActiveReservation();
  const { endTime, startTime } = reservation ?? {};
  // Until the countdown has a value, the banner shows 00:00 in its place.
  const time = useReservationCountdown({ endTime, startTime }) ?? '00:00';
  const { canExtend, extend } = useExtendReservation();
  const styles = useStyles(sheet);
  if (!entry?.show) return null;
  // The sentence is filled with the mark and cut there: "Ends in {time} today" becomes "Ends in "
  // and " today", and the time is drawn between them as a text of its own. If the sentence has no
  // place for the time, the second piece is undefined and draws nothing.
  const [before, after] = strings('VehicleSheets.reservation.reservationExpiresInTime', { time: MARK }).split(
    MARK,
  );
  return (
    <VehicleBannerRoot
      backgroundColor={entry.color}
      contentColor="text.white"
      // Screen readers read this text once: each second it says something new.
      accessibilityRole="text"
      testID={ActiveReservationTestID.handleBanner}
    >
      <Banner.Icon name="Clock" />
      <View style={styles.countdown}>
        <Words>{before}</Words>
        <Text variant="paragraph.small" color="text.white" style={styles.time}>
          {time}
        </Text>
        <Words>{after}</Words>
      </View>
      {canExtend && (
        <Button
          title={strings('VehicleSheets.reservation.extend')}
          variant="elevated"
          size="xSmall"
          fullWidth={false}
          onPress={extend}
          style={styles.button}
        />
      )}
    </VehicleBannerRoot>
  );
}

function VehicleDiscountBanner() {
  const { vehicleId } = useVehicleSheetParams();
  const { data: vehicle } = useSelectedVehicle(vehicleId);
  const sheets = useSheetNavigation();
  const entry = useVehicleBannerConfig('discount');
  const { discountPercentage: discount, discountValue: value } = useVehicleDiscount(vehicleId);
  const trackAction = useTrackVehicleSheetAction();
  const styles = useStyles(sheet);
  if (!entry?.show) return null;
  const hasReward = isRewarded(vehicle?.benefits);
  // A missing discount or one of 0 leaves a falsy piece, which the filter below drops, so no stray
  // space or "0" gets into the line. With both a percentage and a value, the two texts stand side
  // by side. A reward replaces them with its own text.
  const parts = [
    discount && strings('Map.discountVehiclePercent', { discount }),
    value && stringsWithPrices('Map.discountVehicleValue', vehicle?.currency, { value }),
  ];
  return (
    <VehicleBannerRoot backgroundColor={entry.color} contentColor="text.white">
      <Banner.Icon name="DiscountPercentLine" size="4" />
      <Line>{hasReward ? strings('Map.infoReward') : parts.filter(Boolean).join(' ')}</Line>
      {hasReward && (
        <Button
          title={strings('VehicleSheets.learnMore')}
          variant="elevated"
          size="xSmall"
          fullWidth={false}
          onPress={() => {
            trackAction('reward_info', { vehicleId });
            sheets.navigate('RewardInfo');
          }}
          style={styles.button}
        />
      )}
    </VehicleBannerRoot>
  );
}

/**
 * Both are optional because the handle draws this banner without props. There it shows its title
 * alone.
 */
interface RequirementsBannerProps {
  description?: string;
  style?: ComponentProps<typeof Banner>['style'];
}

/** The banner for something that stands between the rider and this vehicle. */
export function RequirementsBanner({ description, style }: RequirementsBannerProps) {
  const entry = useVehicleBannerConfig('requirements');
  const { base, lighter } = useTheme().colors.state.warning;
  // The other banners write in white, but this one takes its ink from the warning colour that also
  // lies behind it, so the words follow when the theme changes that colour.
  const ink = inkOn(base, lighter);
  if (!entry?.show) return null;
  return (
    <VehicleBannerRoot backgroundColor={entry.color} contentColor={ink} style={style}>
      <Banner.Icon name="Info" />
      <Banner.Content>
        <Banner.Title>{strings('Status.infoSection.title')}</Banner.Title>
        {description ? <Banner.Description color={ink}>{description}</Banner.Description> : null}
      </Banner.Content>
    </VehicleBannerRoot>
  );
}

/**
 * A new banner key needs its component here, as the handle draws whatever it finds under the key.
 * The table may stand below its use because it is read only while rendering.
 */
const banners = {
  requirements: RequirementsBanner,
  activeReservation: VehicleActiveReservationBanner,
  discount: VehicleDiscountBanner,
};

/** The height of the banner that lies behind the sheet's corners. */
const BEHIND = 15;

/**
 * The extra 15 is added to the banner's height and bottom padding and taken back by the slot's
 * negative margin: what follows moves up over the lowest 15, and the padding keeps the words out
 * of that strip. In the countdown the time may not shrink, and its digits are equally wide, so the
 * words beside it don't shift each second.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  slot: { marginBottom: -BEHIND },
  banner: {
    minHeight: spacing['12'] + BEHIND,
    paddingBottom: spacing['2.5'] + BEHIND,
    borderRadius: 0,
    borderTopStartRadius: borderRadius.xl,
    borderTopEndRadius: borderRadius.xl,
  },
  countdown: { flex: 1, flexDirection: 'row', gap: spacing['1'] },
  time: { flexShrink: 0, fontVariant: ['tabular-nums'] },
  button: { alignSelf: 'center' },
}));
