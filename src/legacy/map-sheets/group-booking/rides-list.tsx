import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { ButtonSubmit, ModalBottom, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { getDuration } from '#/foundation/dates';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { Fact } from '#/legacy/vehicle-sheets/facts';
import { OlderSheetNavigation } from '#/legacy/vehicle-sheets/navigation';
import { describeCharge } from '#/legacy/vehicle-sheets/ride/rental-info';
import { useChangeDialogs, useOpenDialogs } from '#/map/dialogs/host';
import { useActiveRental } from '#/map/sheets';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useEndRentalFor } from '#/rental-end/end-rental';
import { useParkDriveFor } from '#/rental-end/park-drive';

/** All vehicles that the rider has at once, to lock or to give back one by one. */
export function MultipleRentalsListModal() {
  const { ridesList } = useOpenDialogs();
  const change = useChangeDialogs();
  const { activeRentals } = useActiveRental();
  // The sheet keeps its words while it slides away.
  const [type] = useState(ridesList ?? 'checkOut');
  const close = () => change({ ridesList: null });
  const count = useRef(activeRentals.length);
  useEffect(() => {
    // A ride that ends brings its bill, which the list must not cover.
    if (activeRentals.length < count.current) close();
    count.current = activeRentals.length;
  }, [activeRentals.length]);
  return (
    <ModalBottom isOpen useCloseIcon backButtonClose swipeToClose={false} closeModal={close}>
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {strings(`Bookings.groupBooking.modalListTypes.${type}`)}
      </Title>
      {activeRentals.map((rental) => (
        <BasicRentalHandleCard key={rental.id} rental={rental}>
          {type === 'checkOut' ? (
            <OlderSheetNavigation>
              <CheckOutButton rental={rental} onEnd={close} />
            </OlderSheetNavigation>
          ) : (
            <LockButton rental={rental} />
          )}
        </BasicRentalHandleCard>
      ))}
    </ModalBottom>
  );
}

function BasicRentalHandleCard({ rental, children }: { rental: Rental; children: ReactNode }) {
  const { vehicle, driveStartTime } = rental;
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  const identifier = useAppSelector(({ auth }) => auth.settings.vehicles.identifier);
  const picture = category?.appProperties?.image || category?.sharedProperties?.imageUrl;
  const charge = describeCharge(vehicle ?? {});
  return (
    <View style={[styles.card, { borderColor: Colors.colors.GRAY }]}>
      <View style={styles.row}>
        {picture ? (
          <Image source={{ uri: String(picture) }} resizeMode="contain" style={styles.picture} />
        ) : null}
        <View style={styles.facts}>
          <Text style={[styles.name, { color: ink() }]}>
            {getVehicleIndicator(identifier, vehicle, category)}
          </Text>
          {charge ? <Fact icon="battery">{charge}</Fact> : null}
          {driveStartTime ? <Fact icon="clock">{getDuration(driveStartTime)}</Fact> : null}
        </View>
      </View>
      {children}
    </View>
  );
}

/** Opens, parks or drives on: one vehicle after the other, as on the sheet of its ride. */
function LockButton({ rental }: { rental: Rental }) {
  const { nextOperation, isAllowed, toggle, inProgress } = useParkDriveFor(rental.id);
  if (!isAllowed) return null;
  return (
    <ButtonSubmit
      white
      text={strings(`Bookings.groupBooking.checkOutModal.${nextOperation === 'PARK' ? 'lock' : 'unlock'}`)}
      inProgress={inProgress}
      call={toggle}
    />
  );
}

/** Ends a ride as its sheet does: what an end costs here, or what it needs, comes first. */
function CheckOutButton({ rental, onEnd }: { rental: Rental; onEnd(): void }) {
  const { endRental, inProgress } = useEndRentalFor(rental.id);
  const end = () => {
    onEnd();
    void endRental();
  };
  return (
    <ButtonSubmit
      text={strings('Bookings.groupBooking.checkOutModal.checkOut')}
      inProgress={inProgress}
      call={end}
    />
  );
}

const PICTURE = 70;

const styles = StyleSheet.create({
  /** The title stands below the closing cross. */
  title: {
    marginTop: 12,
    marginBottom: 16,
    fontSize: 18,
    lineHeight: 23,
    fontWeight: '700',
    textAlign: 'center',
  },
  card: { gap: 12, marginBottom: 12, padding: 12, borderWidth: 1, borderRadius: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: PICTURE, height: PICTURE },
  facts: { flex: 1, gap: 6 },
  name: { fontSize: 16, lineHeight: 21, fontWeight: '600' },
});
