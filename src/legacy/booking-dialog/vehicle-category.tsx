import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import { useBookingRequestEnabled } from '#/booking-request/booking-request-switch';
import { setDisabledNextButton } from '#/bookings/actions';
import { bookingDialogVehicleSelectTestID } from '#/bookings/booking-dialog-test-ids';
import { resolveVehicleSelectionBranchId } from '#/bookings/booking-station';
import { Spinner, Text } from '#/components/legacy';
import { Button } from '#/components/legacy/app-button';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import {
  closeBookingDialog,
  getRentalAdditions,
  openBookingDialog,
  setBookingData,
  setBookingState,
} from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { ADDITIONS_SECTION, FEATURES_SECTION, FIRST_SECTION, INFO_SECTION } from '#/foundation/constants';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import type { RentalRequirement, VehicleCategory } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { buildHeaderTimeDateString } from '../calendar/time-slots';
import { AlternativeVehicleModal } from './alternative-station';
import { hasFeaturesStep } from './category';
import { selectPickUpZone, selectReturnZone } from './ends';
import { stepHeader } from './header';
import { closeDialog, returnToSection, useClosedByBack, useStep } from './leaving';
import { BookingDialogStatus } from './status-bar';
import { useOffers } from './use-offers';
import { type Offer, VehicleTypeCard } from './vehicle-category-card';
import { RequestABookingCTACard } from './widgets';

function PeriodTitle() {
  const startTime = useAppSelector(({ map }) => map.bookingData.startTime);
  const endTime = useAppSelector(({ map }) => map.bookingData.endTime);
  const zone = useAppSelector(selectPickUpZone);
  const endZone = useAppSelector(selectReturnZone);
  return (
    <HeaderTitle>
      {startTime && endTime
        ? buildHeaderTimeDateString(startTime, endTime, zone, endZone)
        : strings('Bookings.selectVehicle')}
    </HeaderTitle>
  );
}

export const chooseVehicleTypeNavigationOptions = ({ navigation }: ScreenProps) =>
  stepHeader({
    title: <PeriodTitle />,
    back() {
      returnToSection(FIRST_SECTION);
      navigation.goBack();
    },
    close: () => closeDialog('ChooseVehicleType'),
  });

const findStation = (id?: number) => getState().map.branch.find((station) => station.id === id);

/** The step that the operator shows next for this kind of vehicle. */
function stepAfter(category?: VehicleCategory) {
  const { properties } = selectBooking(getState());
  if (properties?.featuresDescriptionScreen && hasFeaturesStep(category)) {
    return [FEATURES_SECTION, 'VehicleFeatures'] as const;
  }
  return selectRentalSettings(getState()).showAdditionsScreen
    ? ([ADDITIONS_SECTION, 'AddAdditions'] as const)
    : ([INFO_SECTION, 'InfoSection'] as const);
}

/** The step that asks which kind of vehicle, of those that are free in the period. */
export function ChooseVehicleType() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const { offers, isLoading, isError, reload } = useOffers();
  const [elsewhere, setElsewhere] = useState<Offer>();
  const categories = useAppSelector(({ map }) => map.vehiclesCategories.categories);
  const known = useAppSelector(({ map }) => map.rentalRequirements.requirements);
  const isChecking = useAppSelector(({ map }) => map.rentalRequirements.inProgress);
  const showsRequirements = useAppSelector(
    (state) => selectRentalSettings(state).displayRentalRequirements === true,
  );
  useStep('ChooseVehicleType');
  useClosedByBack('ChooseVehicleType');

  const goOn = (categoryId: number) => {
    const category = categories.find(({ id }) => id === categoryId);
    const [section, step] = stepAfter(category);
    dispatch(setDisabledNextButton(false));
    dispatch(setBookingState(section));
    navigation.navigate(step);
    if (!category) return;
    track(AnalyticsEvent.VehicleSelected, {
      vehicleCategoryId: category.id,
      vehicleCategoryName: category.name,
      flow: 'legacy',
    });
  };
  // The offer is what the rider books, at the station that has it.
  const take = (offer: Offer) => {
    const { bookingData, selectedBranch } = getState().map;
    const { branchId: id = selectedBranch.id } = offer;
    // A station that has opened since the app started is only known by its id.
    if (id !== selectedBranch.id) dispatch(openBookingDialog(findStation(id) ?? { id }));
    const branchId = resolveVehicleSelectionBranchId({
      category: offer,
      bookingData,
      selectedBranchId: selectedBranch.id,
    });
    dispatch(setBookingData({ vehicle: { ...offer }, branchId: branchId ?? undefined }));
  };
  const select = (offer: Offer) => {
    take(offer);
    const { startTime, endTime, userGroupCode } = getState().map.bookingData;
    const { branchId, categoryId: vehicleCategoryId } = offer;
    const period = { bookingStartTime: startTime, bookingEndTime: endTime, userGroupCode };
    dispatch(getRentalAdditions({ branchId, vehicleCategoryId, ...(!offer.alternative && period) }));
    goOn(vehicleCategoryId);
  };
  const showRequirements = (requirements: RentalRequirement[]) => {
    dispatch(closeBookingDialog());
    // Going on to the requirements closes the dialog: its steps have nothing left to show.
    NavigationService.navigate('Map');
    NavigationService.navigate('Status', { requirements });
  };
  const requirementsOf = ({ categoryId }: Offer) => {
    const found = showsRequirements && known.find((one) => one.categoryId === categoryId);
    return found ? found.requirementsArray.filter(({ fulfilled }) => !fulfilled) : [];
  };

  const ground = { backgroundColor: Colors.colors.BACKGROUND };
  if (isLoading || (showsRequirements && isChecking && offers.length > 0)) {
    return (
      <View style={[styles.middle, ground]}>
        <Spinner size={30} />
      </View>
    );
  }
  if (!offers.length) {
    return (
      <View style={[styles.screen, styles.list, ground]}>
        <RequestCard />
        <View style={styles.middle}>
          <Text style={[styles.nothing, { color: ink() }]}>
            {strings(isError ? 'Alert.somethingWentWrong' : 'Bookings.notAvailable')}
          </Text>
          {isError ? <Button text={strings('Bookings.filters.retry')} onPress={reload} /> : null}
        </View>
      </View>
    );
  }
  return (
    <View style={[styles.screen, ground]}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.list}>
        <RequestCard />
        {offers.map((offer, index) => (
          <VehicleTypeCard
            key={`${offer.branchId} ${offer.categoryId}`}
            category={offer as Offer}
            appProperties={categories.find(({ id }) => id === offer.categoryId)?.appProperties}
            requirements={requirementsOf(offer)}
            selectVehicle={select}
            selectAlternativeVehicle={setElsewhere}
            showRequirements={showRequirements}
            selectButtonTestID={bookingDialogVehicleSelectTestID(index)}
          />
        ))}
      </ScrollView>
      <BookingDialogStatus showNextButton={false} customContainerStyles={styles.foot} />
      {elsewhere ? (
        <AlternativeVehicleModal
          station={findStation(elsewhere.branchId)}
          closeModal={() => setElsewhere(undefined)}
          selectAlternativeVehicle={() => {
            setElsewhere(undefined);
            select(elsewhere);
          }}
        />
      ) : null}
    </View>
  );
}

/**
 * The card for asking the operator. It stands where the operator takes requests, and not while a booking is
 * changed.
 */
function RequestCard() {
  const navigation = useAppNavigation();
  const { id, name } = useAppSelector(({ map }) => map.selectedBranch);
  const isEditing = useAppSelector(({ map }) => Boolean(map.bookingData.editedBooking));
  const { enabled, isLoading } = useBookingRequestEnabled(Number(id));
  if (isEditing || isLoading || !enabled) return null;
  return (
    <RequestABookingCTACard
      title={strings('BookingRequest.ctaCards.vehicleCategory.title')}
      description={strings('BookingRequest.ctaCards.vehicleCategory.description')}
      ctaLabel={strings('BookingRequest.ctaCards.vehicleCategory.button')}
      ctaOnPress={() => navigation.navigate('BookingRequestNavigatorLegacy', { startStation: { id, name } })}
      containerStyle={styles.request}
    />
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  list: { padding: 12 },
  /** The foot comes below the cards: each of them has a button where the bar would lie. */
  foot: { paddingHorizontal: 20, paddingVertical: 8 },
  nothing: { textAlign: 'center', fontSize: 16, lineHeight: 22 },
  request: { marginBottom: 12 },
});
