/*
 * Builds the sheet for rentals under way, for operators without the new vehicle sheets. The outer
 * component picks the ride to show from the active rentals and the id in the store, and owns the
 * dialog for extending a booking. The inner one lays out that ride: facts that scroll, and below
 * them the buttons to park and to end it. Choosing another ride dispatches its id, which comes
 * back through the store and changes the whole sheet. As long as there is no rental, a loading
 * notice takes the ride's place.
 */
import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { EachAlone } from '#/components/alone';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { Text } from '#/components/legacy';
import { brandInk, ink } from '#/components/legacy/ink';
import { ScrollHintView } from '#/components/legacy/scroll-hint-view';
import { ActivityIndicator } from '#/design/activity-indicator';
import type { Rental } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { ExtendBookingButton, ExtendBookingModal } from '#/legacy/extend-booking';
import { Sheet } from '#/legacy/sheet';
import { canBeGuidedBack, hasTailbox } from '#/map/dialogs/conditions';
import { ButtonToStartLocation } from '#/map/dialogs/guide-back';
import { useChangeDialogs, When } from '#/map/dialogs/host';
import { TailboxButton } from '#/map/dialogs/older-controls';
import { useActiveRental } from '#/map/sheets';
import { openActiveBookingDialog, showRide } from '#/rental/actions';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useShowRide } from '#/rental/shown-ride';
import { useEndStationTooFar } from '#/rental-end/return-place';
import { useIsExtendedRental } from '#/vehicle/active-rental/parking-info';
import { ReturnInfo } from '#/vehicle/active-rental/return-info';
import { useExtendBookingFor } from '#/vehicle/extend-booking';
import { OlderSheetNavigation } from '../navigation';
import { PricingDetailsButton } from '../pricing-details-button';
import {
  AddVehiclesButton,
  BringMeBackButton,
  EndRentalButton,
  ParkDriveButton,
  ParkDriveSwipeButton,
} from './buttons';
import { GroupRentalSelection } from './group-rental-selection';
import { ParkingInfo, ParkingReservedSection } from './parking';
import { RentalInfo } from './rental-info';

/** The ride's sheet for operators who still have the older sheets. */
export const ActiveRentalSheetGate = () =>
  !useNewVehicleSheetUiEnabled() && (
    <OlderSheetNavigation>
      <ActiveRentalSheet />
    </OlderSheetNavigation>
  );

/** The rider's ride: park, drive on and end it. Of several, the one that began last comes first. */
function ActiveRentalSheet() {
  const { activeRentals: rentals } = useActiveRental();
  const dispatch = useAppDispatch();
  const shownId = useAppSelector(({ map }) => map.shownRide);
  // The stored id may be unset or belong to a ride that is no longer in the list; then the last
  // one is taken. With rides 4, 7 and 9, an id of 7 shows 7, and an id of 5 shows 9. An empty list
  // gives undefined, which leads to the loading notice.
  const rental = rentals.find(({ id }) => id === shownId) ?? rentals.at(-1);
  // Gets the id of the ride really shown, which after the fallback differs from the stored one.
  useShowRide(rental?.id);
  const [isExtending, setExtending] = useState(false);
  const { booking, canExtendBooking, isLoading, confirmExtension } = useExtendBookingFor(rental?.id);
  // Governs both the button and the dialog, so neither is there while the extension is loading.
  const canExtend = canExtendBooking && !isLoading;
  const identifier = useAppSelector(({ auth }) => auth.settings.vehicles.identifier);
  const category = useSelectedVehicleCategory(rental?.vehicle?.categoryId);
  // The dialog stands beside the sheet, not among its children, and so doesn't depend on whether
  // the sheet draws a ride or the loading notice.
  return (
    <>
      <Sheet
        visStateFn={({ map }) => map.isOpenActiveBookingDialog}
        setVisAction={openActiveBookingDialog}
        canShrink
        renderHeader={() => (
          <View style={styles.above}>
            {canExtend && <ExtendBookingButton onPress={() => setExtending(true)} />}
            <FloatingControls />
          </View>
        )}
      >
        {rental ? (
          <Ride rental={rental} rentals={rentals} select={({ id }) => dispatch(showRide(id))} />
        ) : (
          <View style={styles.loading}>
            <Text style={[styles.text, { color: ink() }]}>{strings('Rental.loading')}</Text>
            <ActivityIndicator />
          </View>
        )}
      </Sheet>
      {canExtend && (
        <ExtendBookingModal
          isVisible={isExtending}
          vehicleName={getVehicleIndicator(identifier, rental?.vehicle, category)}
          bookingData={booking}
          onClose={() => setExtending(false)}
          onConfirm={(endTime) => {
            // Closes the dialog at once instead of waiting for the extension to be confirmed.
            setExtending(false);
            void confirmExtension(endTime);
          }}
        />
      )}
    </>
  );
}

/** The controls that float right above the sheet, however high that is. */
const FloatingControls = () => (
  <>
    <When is={hasTailbox}>
      <View style={styles.control}>
        <TailboxButton bottom={0} />
      </View>
    </When>
    <When is={canBeGuidedBack}>
      <View style={styles.control}>
        <ButtonToStartLocation bottom={0} />
      </View>
    </When>
  </>
);

interface RideProps {
  rental: Rental;
  rentals: readonly Rental[];
  /**
   * Takes the whole rental, as the selection hands it over, though the sheet stores only its id.
   */
  select(rental: Rental): void;
}

function Ride({ rental, rentals, select }: RideProps) {
  // Decides where parking is offered: when true, as a swipe button among the scrolling facts, else
  // as a button in the fixed row below. The two never show together.
  const isExtended = useIsExtendedRental(rental);
  const isTooFar = useEndStationTooFar(rental);
  const { displayRentalPrice } = useAppSelector(selectRentalSettings);
  // The limit is read from the first rental's category, not the shown one's, so choosing another
  // ride doesn't change whether vehicles can be added.
  const firstCategory = useSelectedVehicleCategory(rentals[0]?.vehicle?.categoryId);
  // A missing or unreadable count becomes NaN and then 0, which hides the button for adding
  // vehicles. With a count of 3 it shows beside two rentals and goes away at the third.
  const most = Number(firstCategory?.sharedProperties?.concurrentRentalCount) || 0;
  // The loose comparison covers null and undefined alike, while an id of 0 would still count as a
  // station. With a return station the general parking advice is left out, and if that station is
  // too far away, the button to be brought back replaces the one that ends the rental.
  const hasReturnStation = rental.station?.returnStationId != null;
  // The button row lies outside the scrolling view, so parking and ending stay in reach however
  // many facts there are.
  return (
    <View style={styles.ride}>
      <ScrollHintView
        bounces={false}
        showsVerticalScrollIndicator={false}
        containerStyle={styles.shrinking}
        style={styles.facts}
        contentContainerStyle={styles.content}
      >
        <EachAlone>
          <RentalInfo rental={rental} multipleRentals={rentals.length > 1} />
          <ReturnInfo rental={rental} />
          {rentals.length > 1 && (
            <>
              <GroupRentalSelection
                rentals={rentals}
                selectedRentalId={rental.id}
                setSelectedRental={select}
              />
              <View style={styles.lists}>
                <RidesListLink type="parking" />
                <RidesListLink type="checkOut" />
              </View>
            </>
          )}
          {displayRentalPrice && rental.pricingOption && (
            <View style={styles.price}>
              <PricingDetailsButton onDemandPricing={rental.pricingOption} context="active_rental" />
            </View>
          )}
          {isExtended && <ParkDriveSwipeButton rental={rental} />}
          {isExtended && !hasReturnStation && <ParkingInfo />}
          <ParkingReservedSection rental={rental} />
          {most > rentals.length && <AddVehiclesButton />}
        </EachAlone>
      </ScrollHintView>
      <View style={styles.buttons}>
        <EachAlone>
          {!isExtended && <ParkDriveButton rental={rental} />}
          {hasReturnStation && isTooFar ? (
            <BringMeBackButton rental={rental} />
          ) : (
            <EndRentalButton rental={rental} />
          )}
        </EachAlone>
      </View>
    </View>
  );
}

/**
 * The type serves twice: it names the list to open and is the last part of the text's key, so a
 * further type needs a text under the same name.
 */
function RidesListLink({ type }: { type: 'parking' | 'checkOut' }) {
  const change = useChangeDialogs();
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={() => change({ ridesList: type })}
      style={styles.link}
    >
      <Text style={[styles.linkText, { color: brandInk() }]}>
        {strings(`Bookings.groupBooking.modalListTypes.${type}`)}
      </Text>
    </TouchableOpacity>
  );
}

/** The sheet's own distance from the screen's edge; shadows reach into it. */
const SIDE = 16;

/**
 * The scrolling view widens itself by SIDE and its content is padded by the same: -16 and 16
 * cancel out, so the facts keep their place while their shadows have room before the view cuts
 * them off. Both have to change together. In the floating parts, box-none lets touches beside a
 * control pass through to what lies beneath.
 */
const styles = StyleSheet.create({
  lists: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  /** A long link takes a second line: on a low screen, one more row would push what floats above out of sight. */
  link: { flexShrink: 1, minHeight: 44, justifyContent: 'center' },
  linkText: { fontSize: 14, fontWeight: '600' },
  above: { gap: 8, paddingBottom: 8, pointerEvents: 'box-none' },
  control: { height: 44, pointerEvents: 'box-none' },
  /** On a small phone the facts scroll, and the buttons stay. */
  ride: { flexShrink: 1, gap: 12 },
  shrinking: { flexShrink: 1, marginHorizontal: -SIDE },
  facts: { flexGrow: 0 },
  content: { gap: 12, paddingHorizontal: SIDE },
  price: { flexDirection: 'row' },
  buttons: { flexDirection: 'row', alignItems: 'center', minHeight: 52 },
  loading: { height: 120, alignItems: 'center', justifyContent: 'center', gap: 12 },
  text: { fontSize: 16, fontWeight: '500' },
});
