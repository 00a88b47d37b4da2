import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { type ReactElement, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, Modal, View } from 'react-native';
import { FailedScreen, Screen } from '#/components/layouts';
import { ActivityIndicator, Button, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { TermsRefusalAcceptance } from '#/onboarding/terms/refusal';
import { getRefusalCodeForRequirement } from '#/onboarding/terms/rules';
import { getCreditCards } from '#/payment/actions';
import { openAlert } from '#/platform/alert';
import { NoCategoriesAvailable } from '../alternatives/no-categories-available';
import { BookingAlternatives } from '../alternatives/panel';
import { SelectDateTimeModal } from '../date-time/sheet';
import type { CategoryOption } from '../draft';
import { refreshAvailability } from '../service';
import { useBookingRequest } from '../state';
import { BookingRequestTestID, bookingRequestVehicleCategoryTestID } from '../test-ids';
import { VehicleCategoryItem } from './category-card';
import { BookingParametersCard } from './parameters-card';
import { useOnlyTripType } from './trip-types';
import { useDateTimeSheet } from './use-date-time-sheet';
import { useDeadEnd, useExtension } from './use-extension';
import { useVehicleCategories } from './use-vehicle-categories';
import { filterVisibleVehicleCategories } from './visible-categories';

const FLOW = { flow: 'new' } as const;
/** Milliseconds between two looks whether an alert is answered. */
const MOMENT = 200;

/** The categories with the booked vehicle first. */
function withFirst(categories: CategoryOption[], id?: number) {
  const first = categories.find((category) => category.id === id);
  return first ? [first, ...categories.filter((category) => category !== first)] : categories;
}

/** The flow's first step: what can be booked here, for the time that the rider has in mind. */
export function VehicleCategoriesScreen() {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const { state, patch, setAdditions } = useBookingRequest();
  const { editMode, branchId, startStation, vehicleCategory, pendingVehicleCategoryId } = state;
  const isExtension = editMode === 'extend';
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();

  // At another station, what is free nearby or at another time comes first again.
  const [requestListAt, setRequestListAt] = useState<number>();
  const showRequestList = requestListAt !== undefined && requestListAt === branchId;
  const [hideRequestCategories, setHideRequestCategories] = useState(false);
  const dateTime = useDateTimeSheet({ onApplied: () => setHideRequestCategories(false) });
  const categories = useVehicleCategories({ onOpenDateTime: dateTime.open });
  const { vehicleCategories, hasRequiredParams, isResolvingCategories, allCategoriesRequireRequest } =
    categories;
  const isSettled = !categories.isLoading && !categories.isError && !isResolvingCategories;
  const { canExtend } = useExtension();
  const endHere = useDeadEnd();
  useOnlyTripType();

  useEffect(() => {
    // The summary shows how the rider pays.
    dispatch(getCreditCards());
    track(AnalyticsEvent.BookingInterfaceOpened, {
      mode: editMode ?? 'create',
      startStationId: branchId as number,
      startStationName: startStation?.name as string,
      ...FLOW,
    });
  }, []);

  const areVehiclesReported = useRef(false);
  useEffect(() => {
    if (!isSettled || !hasRequiredParams || !vehicleCategories.length || areVehiclesReported.current) return;
    areVehiclesReported.current = true;
    track(AnalyticsEvent.AvailableVehiclesShown, { count: vehicleCategories.length, ...FLOW });
  }, [isSettled, hasRequiredParams, vehicleCategories]);

  const isBack = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (!editMode) setAdditions([]);
      if (isBack.current) dispatch(refreshAvailability());
      isBack.current = true;
    }, [editMode, setAdditions, dispatch]),
  );

  useEffect(() => {
    if (vehicleCategory || !pendingVehicleCategoryId || !isSettled) return;
    const option = vehicleCategories.find(({ id }) => id === pendingVehicleCategoryId);
    if (!option) {
      if (isExtension) endHere('Bookings.availableCategoriesNotFoundError');
      return;
    }
    patch({ pendingVehicleCategoryId: undefined, ...(editMode && { vehicleCategory: option }) });
    if (!editMode) option.onPress?.();
  }, [vehicleCategory, pendingVehicleCategoryId, isSettled, vehicleCategories]);

  // An extension has only the end to choose, so its sheet opens at once.
  const isReadyToExtend = isExtension && canExtend && Boolean(vehicleCategory);
  const openSheet = useRef(dateTime.open);
  openSheet.current = dateTime.open;
  useFocusEffect(
    useCallback(() => {
      if (!isReadyToExtend) return;
      let timer: ReturnType<typeof setTimeout>;
      // A phone would put the sheet over the alert that tells why the last end was refused.
      const open = () => {
        if (openAlert()) timer = setTimeout(open, MOMENT);
        else openSheet.current();
      };
      open();
      return () => clearTimeout(timer);
    }, [isReadyToExtend]),
  );

  const { bookingRequestEnabled } = categories;
  const visible = useMemo(() => {
    const bookedCategoryId = state.originalPricingArgs?.vehicleCategoryId;
    return filterVisibleVehicleCategories(
      state.editMode ? withFirst(vehicleCategories, bookedCategoryId) : vehicleCategories,
      { ...state, bookedCategoryId, showRequestList, bookingRequestEnabled, hideRequestCategories },
    );
  }, [vehicleCategories, state, showRequestList, bookingRequestEnabled, hideRequestCategories]);

  if (categories.isError) return <FailedScreen onRetry={categories.refetch} />;

  const card = <BookingParametersCard onOpenDateTime={dateTime.open} />;
  const offersRequests =
    hasRequiredParams && !isResolvingCategories && allCategoriesRequireRequest && !showRequestList;
  const list = (items: CategoryOption[], below?: ReactElement) => (
    <FlatList
      data={items}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item, index }) => (
        <VehicleCategoryItem item={item} testID={bookingRequestVehicleCategoryTestID(index)} />
      )}
      ListHeaderComponent={card}
      ListFooterComponent={below}
      contentContainerStyle={styles.list}
      showsVerticalScrollIndicator={false}
    />
  );
  const content = () => {
    if (categories.isLoading) return list([], <ActivityIndicator size="large" style={styles.loading} />);
    if (offersRequests || (hasRequiredParams && !editMode && !isResolvingCategories && !visible.length)) {
      return (
        <BookingAlternatives
          stationName={categories.station?.name ?? startStation?.name ?? ''}
          listHeaderComponent={card}
          onAlternativeSelected={() => setHideRequestCategories(true)}
        />
      );
    }
    if (!hasRequiredParams || (!isResolvingCategories && !visible.length)) {
      return list([], <NoCategoriesAvailable />);
    }
    return list(visible);
  };
  const refusal =
    categories.unmetTermsRequirement && getRefusalCodeForRequirement(categories.unmetTermsRequirement);

  return (
    <Screen
      padded={false}
      testID={BookingRequestTestID.screen}
      footer={
        offersRequests ? (
          <View style={styles.footer}>
            <Button
              fullWidth
              variant="outlined"
              onPress={() => {
                const categoriesCount = vehicleCategories.length;
                track(AnalyticsEvent.RequestBookingListOpened, { categoriesCount, ...FLOW });
                setRequestListAt(branchId);
              }}
            >
              {strings('BookingRequest.alternatives.requestBookingInstead')}
            </Button>
          </View>
        ) : null
      }
    >
      {content()}
      <SelectDateTimeModal {...dateTime.props} isOpen={dateTime.props.isOpen && !refusal} />
      <Modal visible={isFocused && Boolean(refusal)} animationType="slide" onRequestClose={() => {}}>
        {refusal ? (
          <TermsRefusalAcceptance
            errorCode={refusal}
            locator={branchId ? { branchId } : undefined}
            onAccepted={categories.refetchRequirements}
            onLater={() => navigation.goBack()}
          />
        ) : null}
      </Modal>
    </Screen>
  );
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  list: { paddingHorizontal: spacing.md, paddingTop: spacing.xs, paddingBottom: spacing.lg },
  loading: { marginTop: spacing.lg },
  footer: { paddingHorizontal: spacing.md, paddingTop: spacing.sm, paddingBottom: spacing.md },
}));
