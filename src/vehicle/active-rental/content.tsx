/*
 * Lays out the body of the sheet for a running ride, from the vehicle's header down to support.
 * The ride is looked up once here for the parts that take ids, while the two parking parts call
 * `useShownRental` themselves. The group tile and the payment card depend on conditions checked
 * here; the parking parts decide on their own whether they render.
 */
import { EachAlone } from '#/components/alone';
import { BottomSheetFooterSpacing } from '#/components/bottom-sheet';
import { useRentalSheetGroupRideEntry } from '#/group-ride/entries';
import { SupportCard } from '#/group-ride/support-card';
import { GroupRideTestID } from '#/group-ride/test-ids';
import { DamageReportCard } from '../damage-report-card';
import { GroupRideTile } from '../group-ride-tile';
import { VehicleHeader } from '../header';
import { PaymentSelectorCard } from '../paying/selector-card';
import { VehicleSecondaryActions } from '../secondary-actions';
import { VehicleStatChips } from '../stat-chips';
import { ActiveRentalExtendedControls } from './parking-info';
import { ActiveRentalParkingReserved } from './parking-reserved';
import { ActiveRentalReturnInfo } from './return-info';
import { ActiveRentalStats } from './stats';
import { useTrackActiveRentalOpened } from './tracking';
import { ActiveRentalVehicleCards } from './vehicle-cards';
import { useShownRental } from './view';

/** All about one running ride. */
export function ActiveRentalContent() {
  const rental = useShownRental();
  const group = useRentalSheetGroupRideEntry();
  useTrackActiveRentalOpened();
  // Without a ride both ids are undefined, and the parts below are still rendered with them. The
  // payment card, in contrast, waits for a ride with a type: BUSINESS gives the business look, any
  // other type the personal one. It is disabled, as it merely shows how this ride is paid.
  const subject = { vehicleId: rental?.vehicle?.id, rentalId: rental?.id };
  return (
    <EachAlone>
      <VehicleHeader {...subject} />
      <VehicleStatChips {...subject} />
      <VehicleSecondaryActions {...subject} />
      <ActiveRentalReturnInfo />
      <ActiveRentalStats />
      {group.isVisible && (
        <GroupRideTile
          limit={group.limit}
          onPress={() => group.open('rental_sheet_tile')}
          testID={GroupRideTestID.rentalSheetTile}
        />
      )}
      {rental?.type ? (
        <PaymentSelectorCard
          disabled
          selectedPaymentBalance={rental.type}
          variant={rental.type === 'BUSINESS' ? 'business' : 'personal'}
        />
      ) : null}
      <ActiveRentalExtendedControls />
      <ActiveRentalVehicleCards />
      <ActiveRentalParkingReserved />
      <DamageReportCard vehicleId={subject.vehicleId} />
      <SupportCard />
      <BottomSheetFooterSpacing />
    </EachAlone>
  );
}
