/*
 * Shows a vehicle's confirmed damages and leads the rider to reporting another, either as a plain
 * look or as the step before a ride starts. On mounting, `Report` settles which vehicle it is
 * about and loads its damages; the store's answer flows through `findDamagedParts` into the
 * picture. Presses open one of two sheets, held in local state. In the "preRental" mode there is
 * no way back but confirming, and unmounting without that counts as cancelled. Unmounting also
 * clears the loaded damages, so that the next vehicle doesn't start with them.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import type { BottomSheetRef } from '#/components/bottom-sheet';
import { HeadedPage } from '#/components/layouts';
import { useBackButton } from '#/components/use-back-button';
import { ActionBar, FailureState, Text } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isFailure } from '#/foundation/failure';
import { type RouteOf, useAppNavigation, useRoute } from '#/foundation/navigation';
import type { Damage, VehiclePart } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import {
  preRentalDamageReportCancelled,
  preRentalDamageReportComplete,
  preRentalDamageReportOpened,
  setCheckingDamageReport,
} from '#/rental/actions';
import { isRental, isUnderWay } from '#/rental/ride-records';
import { selectVehicleCategories } from '#/rental/selectors';
import { clearDamages, getDamages, setPart } from '../damage';
import { DamageDetailSheet } from './damage-detail-sheet';
import { findDamagedParts, getPicture } from './dots';
import { PartPicker } from './part-picker';
import { ButtonSupportPhone } from './support-phone';
import { VehiclePicture } from './vehicle-picture';

interface Params {
  vehicleId?: number;
  categoryId?: number;
  rentalId?: number;
  /** "preRental": the start of a ride waits until the rider has looked at the vehicle. */
  mode?: string;
  /** Where the screen was opened, for the operators' reports. */
  source?: string;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    DamageReport: Params | undefined;
  }
}

export const DamageReportTestID = createTestIDFactory('damage-report', {
  reportButton: 'report-button',
  confirmButton: 'confirm-button',
});

const PRE_RENTAL = 'preRental';

/**
 * In the pre-rental mode the swipe is switched off here, the header's back button is left out and
 * the back button handler does nothing. All three have to agree, or the rider could slip past the
 * confirmation.
 */
export const damageReportNavigationOptions = ({ route }: { route: RouteOf<'DamageReport'> }) => ({
  headerShown: false,
  gestureEnabled: route.params?.mode !== PRE_RENTAL,
});

/** The vehicle, for when the screen was opened without saying which one. */
function findVehicle({ map }: RootState, { vehicleId, categoryId }: Params) {
  const selected = map.selectedSharingVehicle;
  const ridden = isRental(map.rental) ? map.rental.vehicle : undefined;
  // What the caller names wins, then the vehicle selected on the map, then the one being ridden.
  // `??` moves on only at null or undefined.
  const id = vehicleId ?? selected.id ?? ridden?.id;
  const listed = map.getAllVehicles.vehicles.find((vehicle) => vehicle.id === id);
  return { id, categoryId: categoryId ?? listed?.categoryId ?? selected.categoryId ?? ridden?.categoryId };
}

/**
 * One shared object instead of a new `{}` for each call: the selector then returns the same
 * reference for a vehicle without reports, and the screen isn't rendered again for nothing.
 */
const noReports = {};
const selectSavedParts =
  (vehicleId?: number) =>
  ({ damage, map }: RootState) =>
    damage.savedParts[vehicleId ?? map.selectedSharingVehicle.id ?? 0] ?? noReports;

/** What is damaged on a vehicle, and the way to report more. */
export function DamageReport() {
  const params = useRoute('DamageReport').params ?? {};
  // The key starts the screen anew when an open look at the damages becomes the one for which a start waits.
  return <Report key={`${params.mode} ${params.vehicleId}`} params={params} />;
}

function Report({ params }: { params: Params }) {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isPreRental = params.mode === PRE_RENTAL;
  // Worked out once, on the first render. If another vehicle gets selected on the map meanwhile,
  // loading, tracking and reporting still go to the one the screen was opened for.
  const [vehicle] = useState(() => findVehicle(getState(), params));
  const category = useAppSelector((state) =>
    selectVehicleCategories(state).find(({ id }) => id === vehicle.categoryId),
  );
  // `errors` counts only while nothing is in progress, so during a retry the picture is back in
  // its loading state instead of the old failure.
  const { damages, inProgress, errors } = useAppSelector(({ damage }) => damage.getDamages);
  const savedParts = useAppSelector(selectSavedParts(params.vehicleId));
  // True only for a vehicle in one of the rider's rentals that are under way. It decides the text
  // above the picture and whether the dots can be pressed.
  const isMine = useAppSelector(({ map }) =>
    map.allRentals.some((rental) => isUnderWay(rental) && rental.vehicle?.id === vehicle.id),
  );
  const parts = category?.sharedProperties?.parts ?? noParts;
  const damagedParts = useMemo(() => findDamagedParts(parts, damages), [parts, damages]);

  // A ref and not state, because the cleanup of the effect below belongs to the first render and
  // would see only that render's state.
  const isConfirmed = useRef(false);
  // A part that was taken back is null and doesn't count: { bell: [report], wing: null } gives 1.
  const reported = Object.values(savedParts).filter(Boolean).length;
  // The count at the first render, kept as the mark against which `confirm` tells whether
  // something was reported during this look.
  const reportedBefore = useRef(reported);
  const [isPicking, setPicking] = useState(false);
  const [details, setDetails] = useState<{ name: string; damages: Damage[] }>();
  // Shared by both sheets. `show` closes the picker in the same step in which it opens the
  // details, so the ref points to the sheet that is in front.
  const openSheet = useRef<BottomSheetRef>(null);

  // Also serves as the retry of the failure view. Without a vehicle id nothing is asked.
  const load = () => {
    if (vehicle.id) dispatch(getDamages({ vehicleId: vehicle.id }));
  };
  // Reports each opening once.
  useEffect(() => {
    const { source, rentalId } = params;
    if (source) track(AnalyticsEvent.DamageReportOpened, { vehicleId: vehicle.id, source });
    load();
    if (isPreRental) dispatch(preRentalDamageReportOpened(rentalId));
    // Runs when the screen goes away, whichever way that happens. `clearDamages` does more than
    // empty the list: it also ends a request that is still running, whose late answer would
    // otherwise land in the store for the next vehicle.
    return () => {
      if (isPreRental && !isConfirmed.current) dispatch(preRentalDamageReportCancelled());
      dispatch(setCheckingDamageReport(false));
      dispatch(clearDamages());
    };
  }, []);

  // An open sheet is closed first and the screen stays. The picker reports its closing through
  // `onClose`, which resets the state here.
  useBackButton(() => {
    if (details || isPicking) openSheet.current?.close();
    else if (!isPreRental) navigation.goBack();
  });

  const show = (shown: Damage[], name: string) => {
    setPicking(false);
    setDetails({ name, damages: shown });
  };
  // The route gets the part's name for display, the store its code, by which the report is filed.
  const report = ({ code }: VehiclePart, part: string) => {
    setPicking(false);
    navigation.navigate('DamageDescription', { part, vehicleId: vehicle.id, rentalId: params.rentalId });
    dispatch(setPart(code));
  };
  // The mark must be set before `goBack`: the cleanup reads it, and would otherwise cancel the
  // look that was just completed. It also makes a second tap do nothing, so the event is tracked
  // once.
  const confirm = () => {
    if (isConfirmed.current) return;
    isConfirmed.current = true;
    const reportedDamage = reported > reportedBefore.current;
    track(AnalyticsEvent.PreRentalDamageAcknowledged, { reportedDamage });
    dispatch(preRentalDamageReportComplete());
    navigation.goBack();
  };

  const reportButton = {
    title: strings('DamageReport.reportDamage'),
    onPress: () => setPicking(true),
    testID: DamageReportTestID.reportButton,
  };
  const confirmButton = {
    title: strings('DamageReport.confirm'),
    onPress: confirm,
    testID: DamageReportTestID.confirmButton,
  };
  return (
    <>
      <HeadedPage
        title={strings('DamageReport.headerTitle')}
        onBack={isPreRental ? undefined : () => navigation.goBack()}
        action={<ButtonSupportPhone />}
        footer={
          isPreRental ? (
            <ActionBar main={confirmButton} second={reportButton} />
          ) : (
            <ActionBar main={reportButton} />
          )
        }
      >
        <Text textAlign="center">
          {strings(
            isPreRental
              ? 'DamageReport.descriptionPreRental'
              : isMine
                ? 'DamageReport.description'
                : 'DamageReport.descriptionNoActiveRental',
          )}
        </Text>
        {isFailure(errors) && !inProgress ? (
          // Without its dots the vehicle would look undamaged.
          <FailureState error={errors} onRetry={load} />
        ) : (
          <VehiclePicture
            uri={getPicture(category)}
            damagedParts={damagedParts}
            isLoading={inProgress}
            onPartPress={isMine ? ({ name, damages: shown }) => show(shown, name) : undefined}
          />
        )}
      </HeadedPage>
      {isPicking && (
        <PartPicker
          ref={openSheet}
          parts={parts}
          savedParts={savedParts}
          onReport={report}
          onShow={show}
          onClose={() => setPicking(false)}
        />
      )}
      {details && (
        <DamageDetailSheet
          ref={openSheet}
          damages={details.damages}
          partName={details.name}
          closeModal={() => setDetails(undefined)}
        />
      )}
    </>
  );
}

/**
 * A fixed empty list, so that the `useMemo` over `parts` keeps its result while the category has
 * none. `Report` may use it further up because it only runs once the whole module has been
 * evaluated.
 */
const noParts: VehiclePart[] = [];
