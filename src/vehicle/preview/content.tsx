/*
 * Fills the vehicle sheet with a skeleton, an error or the cards, as the loading hook decides. The
 * cards get little more than the vehicle's id. The upper ones are mounted at once, the lower ones
 * when the sheet has risen. Small wrappers decide whether a card appears and fade some of them in.
 * The choice of protection goes into the insurance option and, where the caller gave a callback,
 * on to that too.
 */
import { useBottomSheet } from '@gorhom/bottom-sheet';
import { memo, type PropsWithChildren } from 'react';
import { useWindowDimensions } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSelectedVehicle } from '#/backend/queries';
import { BottomSheetFooterSpacing, BottomSheetScrollView, useHasRisen } from '#/components/bottom-sheet';
import { Settings, useSettings } from '#/components/settings';
import { StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useVehicleSheetGroupRideEntry } from '#/group-ride/entries';
import { SupportCard } from '#/group-ride/support-card';
import { GroupRideTestID } from '#/group-ride/test-ids';
import { useActiveReservation, useVehicleSheetParams } from '#/map/sheets';
import { useInsuranceOption } from '#/rental-start/insurance';
import { DamageReportCard } from '../damage-report-card';
import { useExpandedFadeInStyle } from '../expanded-fade-in';
import { GroupRideTile } from '../group-ride-tile';
import { VehicleHeader } from '../header';
import { PaymentSelectorCard } from '../paying/selector-card';
import { usePaymentSelectorState } from '../paying/selector-state';
import { VehicleSecondaryActions } from '../secondary-actions';
import { VehicleStatChips } from '../stat-chips';
import { VehicleAddressCard } from './address-card';
import { RequirementsBanner, useVehicleBannerConfig } from './banners';
import { VehiclePreviewSheetError } from './error';
import { useVehiclePreviewLoading } from './loading';
import { PricingCard } from './pricing-card';
import { ProtectionToggle } from './protection-toggle';
import { ActiveReservationCard } from './reservation-card';
import { VehiclePreviewSheetSkeleton } from './skeletons';

interface Props {
  /** Changes the protection at once, for a vehicle that is held already. */
  onInsuranceValueChange?(isOn: boolean): unknown;
}

/** All about one vehicle that the rider looks at or holds. */
export function VehiclePreviewSheetContent(props: Props) {
  const styles = useStyles(sheet);
  const { height } = useWindowDimensions();
  const { vehicleId } = useVehicleSheetParams();
  // This hook alone decides between skeleton, error and cards. The query below only supplies the
  // error to explain and the function to try again, so an error there doesn't by itself replace
  // the cards.
  const { isSheetLoading, hasFailed } = useVehiclePreviewLoading(vehicleId);
  const { error, refetch } = useSelectedVehicle(vehicleId);
  // While loading, the content is at least half as high as the window, 400 of 800, to give the
  // skeleton room. After that 200 is enough, and the cards set the height.
  return (
    <BottomSheetScrollView
      showsVerticalScrollIndicator={false}
      containerProps={{
        style: [styles.content, { minHeight: isSheetLoading ? height / 2 : 200 }],
        isLoading: isSheetLoading,
        isError: hasFailed,
        LoaderComponent: VehiclePreviewSheetSkeleton,
        ErrorComponent: <VehiclePreviewSheetError error={error} vehicleId={vehicleId} onRetry={refetch} />,
      }}
    >
      <Cards {...props} vehicleId={vehicleId} />
    </BottomSheetScrollView>
  );
}

/** Each card reads what it shows by itself: what arrives for one of them doesn't draw the others anew. */
const Cards = memo(({ vehicleId, onInsuranceValueChange }: Props & { vehicleId?: number }) => {
  // The setting for displayed prices rules more than the price: the protection switch sits in the
  // pricing card's footer, so it goes away together with the card.
  const { hasSetting } = useSettings();
  // What lies below the sheet's lower edge mustn't keep the rider waiting for its buttons.
  const hasRisen = useHasRisen(useBottomSheet().animatedIndex);
  return (
    <>
      <VehicleHeader vehicleId={vehicleId} />
      <VehicleStatChips vehicleId={vehicleId} />
      <VehicleSecondaryActions vehicleId={vehicleId} />
      <Requirements />
      <Reservation />
      {hasSetting(Settings.RENTAL, (setting) => setting.displayRentalPrice) && (
        <PricingCard
          vehicleId={vehicleId}
          footer={<Protection vehicleId={vehicleId} onInsuranceValueChange={onInsuranceValueChange} />}
        />
      )}
      {hasRisen ? (
        <>
          <GroupRide vehicleId={vehicleId} />
          <VehicleAddressCard />
          <Payment />
          <DamageReportCard vehicleId={vehicleId} />
          <SupportCard />
        </>
      ) : null}
      <BottomSheetFooterSpacing />
    </>
  );
});

/**
 * The style hook runs in here, so it runs only for cards that do appear. A wrapper that returns
 * null mounts no animation.
 */
const FadingIn = ({ children }: PropsWithChildren) => (
  <Animated.View style={useExpandedFadeInStyle()}>{children}</Animated.View>
);

function Requirements() {
  const styles = useStyles(sheet);
  // The banner checks the same entry once more. This outer check is still needed, because an empty
  // fading view would take a gap of its own in the column.
  const needsMore = useVehicleBannerConfig('requirements')?.show;
  return needsMore ? (
    <FadingIn>
      <RequirementsBanner
        description={strings('Status.infoSection.description')}
        style={styles.requirements}
      />
    </FadingIn>
  ) : null;
}

function Reservation() {
  const { isActiveReservation, isReservationForSelectedVehicle } = useActiveReservation();
  // Both must hold: a reservation for another vehicle brings up no card in this sheet.
  return isActiveReservation && isReservationForSelectedVehicle ? (
    <FadingIn>
      <ActiveReservationCard />
    </FadingIn>
  ) : null;
}

function Protection({ vehicleId, onInsuranceValueChange }: Props & { vehicleId?: number }) {
  const insurance = useInsuranceOption(vehicleId);
  return insurance.showToggle ? (
    <ProtectionToggle
      vehicleId={vehicleId}
      value={insurance.selected}
      onValueChange={(isOn) => {
        // The choice is stored first, so the option is up to date when the callback runs. The
        // callback's result goes back to the toggle, and without a callback that is undefined.
        insurance.setSelected(isOn);
        return onInsuranceValueChange?.(isOn);
      }}
    />
  ) : null;
}

/**
 * The selector's state is read in here and not in the list of cards, so it isn't needed until the
 * sheet has risen and its changes don't draw the whole list again.
 */
const Payment = () => (
  <FadingIn>
    <PaymentSelectorCard {...usePaymentSelectorState()} />
  </FadingIn>
);

function GroupRide({ vehicleId }: { vehicleId?: number }) {
  const { codeScanned } = useVehicleSheetParams();
  const group = useVehicleSheetGroupRideEntry({ vehicleId, codeScanned });
  // One of the two flags is enough for the tile. If both are set, adding wins, for the look of the
  // tile and for its tap alike, so the two can't disagree.
  if (!group.isVisible && !group.isAddVisible) return null;
  return (
    <GroupRideTile
      limit={group.limit}
      isAdd={group.isAddVisible}
      isInGroup={group.isInGroup}
      onPress={() => (group.isAddVisible ? group.add() : group.open('vehicle_sheet_tile'))}
      testID={GroupRideTestID.vehicleSheetTile}
    />
  );
}

/**
 * The device's bottom inset is added to the padding, which keeps the last card clear of the
 * system's area. The requirements card sets its minimum height to 0 to undo the one that the
 * banner needs above the sheet.
 */
const sheet = StyleSheet.create(({ spacing, borderRadius }, { insets }) => ({
  content: {
    gap: spacing['3'],
    paddingHorizontal: spacing['4'],
    paddingBottom: insets.bottom + spacing['4'],
  },
  requirements: {
    minHeight: 0,
    alignItems: 'flex-start',
    paddingVertical: spacing['3'],
    borderRadius: borderRadius.sm,
  },
}));
