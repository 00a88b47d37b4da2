import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { selectBooking } from '#/backend/auth/selectors';
import type { BottomSheetRef } from '#/components/bottom-sheet';
import { ScreenSafeArea } from '#/components/legacy';
import { OperatorsLight } from '#/components/operators-light';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { isFailure } from '#/foundation/failure';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { subscribeAppState } from '#/platform/app-state';
import * as actions from '../actions';
import { BookingsTestID } from '../test-ids';
import { BookingsFilterModal } from './chooser';
import { firstRideType } from './header';
import { BookingsList, BookingsViewList, Loading, NoTrips } from './lists';
import { usePages } from './pages';
import { ACTIVE_RIDE, CANCELED_RIDES, isValidFilter, PAST_RIDES, type RideType } from './params';
import { BookedSheet, type CancelledBooking, NotCancelledSheet } from './result-sheets';
import { PastRides } from './rows';

/** The sheet that tells how something ended. There is one at a time; what comes next waits until it is gone. */
function useResultSheet() {
  const sheet = useRef<BottomSheetRef>(null);
  const next = useRef<() => void>(undefined);
  return {
    sheet,
    close(then?: () => void) {
      if (!sheet.current) return then?.();
      next.current = then;
      sheet.current.close();
    },
    hasClosed() {
      const follow = next.current;
      next.current = undefined;
      follow?.();
    },
  };
}

/** The upcoming bookings with the one under way, which the map knows before their list does. */
function useUpcoming() {
  const listed = useAppSelector(({ bookings }) => bookings.getBookings.bookings);
  const active = useAppSelector(({ map }) => map.activeBooking.booking);
  return useMemo(
    () => (active?.id && !listed.some(({ id }) => id === active.id) ? [...listed, active] : listed),
    [listed, active],
  );
}

/** The rider's trips: under way, over, to come and cancelled. */
export function Bookings() {
  const dispatch = useAppDispatch();
  const { params = {} } = useRoute('Bookings');
  const navigation = useAppNavigation();
  const [shown, setShown] = useState(() => firstRideType(params));
  const [isChoosing, setIsChoosing] = useState(false);
  const [cancelled, setCancelled] = useState<CancelledBooking>();
  const { sheet, close, hasClosed } = useResultSheet();

  const isLoading = useAppSelector(
    ({ bookings: { getRentals, getBookings, cancelBooking } }) =>
      (getRentals.inProgress && !getRentals.rentals.length) ||
      getBookings.inProgressBookings ||
      cancelBooking.inProgressCancelBooking,
  );
  const cancelErrors = useAppSelector(({ bookings }) => bookings.cancelBooking.errors);
  // The pages are kept here and not in the lists: each load of the upcoming bookings draws those anew.
  const ridePages = usePages(
    ({ bookings: { getRentals } }) => ({ errors: getRentals.errors, isLoading: getRentals.inProgress }),
    actions.getRentalHistory,
  );
  const canceledPages = usePages(
    ({ bookings: { getCanceledBookings: list } }) => ({
      errors: list.errors,
      isLoading: list.inProgressCanceledBookings,
    }),
    actions.getCanceledBookings,
  );

  const select = (value: RideType) => {
    setShown(value);
    setIsChoosing(false);
    navigation.setParams({ filterTitle: value });
  };
  /** Shows the trips that a link has asked for while this screen was open already. */
  const followLink = () => {
    if (!isValidFilter(params.rideType) || params.rideType === shown) return;
    select(params.rideType);
    navigation.setParams({ rideType: null });
  };
  const latestFollowLink = useRef(followLink);
  useEffect(() => {
    latestFollowLink.current = followLink;
  });

  // This runs before anything is drawn: the lists would say that there is nothing.
  useLayoutEffect(() => {
    dispatch(actions.clearCancelBookingErrors());
    dispatch(actions.getRentalHistory({ page: 0 }));
    dispatch(actions.getCanceledBookings({ page: 0 }));
    dispatch(actions.getBookings());
    return () => {
      dispatch(actions.clearRentalHistory());
      dispatch(actions.clearCanceledBookings());
      dispatch(actions.clearCancelBookingErrors());
    };
  }, []);
  useEffect(() => {
    if (params.initialRoute) followLink();
    else if (isValidFilter(params.rideType)) select(params.rideType);
    navigation.setParams({ setFilterVisible: () => close(() => setIsChoosing(true)) });
    return subscribeAppState((state) => {
      if (state === 'active') latestFollowLink.current();
    });
  }, []);
  const followed = useRef(params.rideType);
  useEffect(() => {
    if (params.rideType !== followed.current) followLink();
    followed.current = params.rideType;
  }, [params.rideType]);
  useBackButton(() => navigation.navigate('Map'));

  const cancel = (booking: CancelledBooking) => {
    setCancelled(booking);
    dispatch(
      actions.cancelBooking({
        bookingId: booking.id,
        resetCanceledBookingsPage: canceledPages.restart,
        // The sheet tells why the cancellation failed, and offers it again.
        silentErrors: true,
      }),
    );
  };

  const frame = {
    style: { flex: 1, backgroundColor: Colors.colors.BACKGROUND },
    testID: BookingsTestID.screen,
  };
  if (isLoading) {
    return (
      <ScreenSafeArea {...frame}>
        <Loading />
      </ScreenSafeArea>
    );
  }
  const booked = params.successBookingModal;
  return (
    <ScreenSafeArea {...frame}>
      <OperatorsLight>
        <Trips
          type={shown}
          onCancel={cancel}
          loadMoreRides={ridePages.loadNext}
          loadMoreCanceled={canceledPages.loadNext}
        />
      </OperatorsLight>
      {isChoosing && (
        <BookingsFilterModal
          selectedFilter={shown}
          selectFilter={select}
          onClosed={() => setIsChoosing(false)}
        />
      )}
      {booked && (
        <BookedSheet
          sheet={sheet}
          booked={booked}
          isActiveRide={shown === ACTIVE_RIDE}
          onButtonPress={() => close()}
          onClose={() => {
            navigation.setParams({ successBookingModal: undefined });
            hasClosed();
          }}
        />
      )}
      {cancelErrors && !booked && (
        <NotCancelledSheet
          sheet={sheet}
          errors={cancelErrors}
          booking={cancelled}
          onButtonPress={() => close(() => cancelled && cancel(cancelled))}
          onClose={() => {
            dispatch(actions.clearCancelBookingErrors());
            hasClosed();
          }}
        />
      )}
    </ScreenSafeArea>
  );
}

interface TripsProps {
  type: RideType;
  onCancel(booking: CancelledBooking): void;
  loadMoreRides(): void;
  loadMoreCanceled(): void;
}

function Trips({ type, onCancel, loadMoreRides, loadMoreCanceled }: TripsProps) {
  const dispatch = useAppDispatch();
  const rides = useAppSelector(({ bookings }) => bookings.getRentals.rentals);
  const canceled = useAppSelector(({ bookings }) => bookings.getCanceledBookings.canceledBookings);
  const upcoming = useUpcoming();
  const errors = {
    past: useAppSelector(({ bookings }) => bookings.getRentals.errors),
    canceled: useAppSelector(({ bookings }) => bookings.getCanceledBookings.errors),
    upcoming: useAppSelector(({ bookings }) => bookings.getBookings.errors),
  };
  const branches = useAppSelector(({ map }) => map.branch);
  const categories = useAppSelector(({ map }) => map.vehiclesCategories.categories);
  const endDestinationEnabled = useAppSelector((state) =>
    Boolean(selectBooking(state).properties?.endDestinationEnabled),
  );
  const common = { branches, categories, endDestinationEnabled, onCancel };
  const isLoading = useAppSelector(
    ({ bookings }) =>
      bookings.getRentals.inProgress || bookings.getCanceledBookings.inProgressCanceledBookings,
  );
  const paging = (loadMore: () => void, failure: unknown) => ({
    onEndReached: loadMore,
    onRetryPage: isFailure(failure) && !isLoading ? loadMore : undefined,
  });

  switch (type) {
    case ACTIVE_RIDE:
      return <BookingsViewList state="ACTIVE" onCancel={onCancel} />;
    case PAST_RIDES:
      return rides.length ? (
        <PastRides rides={rides} {...paging(loadMoreRides, errors.past)} />
      ) : (
        <NoTrips
          text={strings('RideHistory.noPastBookings')}
          errors={errors.past}
          onRetry={() => dispatch(actions.getRentalHistory({ page: 0 }))}
        />
      );
    case CANCELED_RIDES:
      return canceled.length ? (
        <BookingsList
          {...common}
          {...paging(loadMoreCanceled, errors.canceled)}
          bookings={canceled}
          isCanceled
        />
      ) : (
        <NoTrips
          text={strings('RideHistory.noCanceledBookings')}
          errors={errors.canceled}
          onRetry={() => dispatch(actions.getCanceledBookings({ page: 0 }))}
        />
      );
    default:
      return upcoming.length ? (
        <BookingsList {...common} bookings={upcoming} />
      ) : (
        <NoTrips
          text={strings('RideHistory.noUpcomingBookings')}
          errors={errors.upcoming}
          onRetry={() => dispatch(actions.getBookings())}
        />
      );
  }
}
