/*
 * Offers further minutes on hold at the vehicle's own prices and buys them. The subject, which is
 * the held rental or else the vehicle looked at, supplies the price table. A purchase extends the
 * hold if the store has one at the moment of the press, and otherwise creates a reservation with
 * paid minutes. The content keeps the chosen interval and can be placed in other surroundings,
 * while the sheet at the end wraps it and closes as soon as the request is dispatched.
 */
import { useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { type BottomSheetRef, BottomSheetTitle } from '#/components/bottom-sheet';
import { CreditCardIcon } from '#/components/legacy/payment-card';
import { extensionIntervalTestID, ReservationTestID } from '#/components/legacy/reservation-test-ids';
import { useGetGrossNetPrice } from '#/components/pricing';
import { ActionBar, IconButton, ListRow, Radio, StyleSheet, useStyles, useTheme } from '#/design';
import { PAYPAL } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { PricingOption } from '#/foundation/records';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { getCardLabel } from '#/foundation/texts/payment-labels';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { useVehicleSheetParams } from '#/map/sheets';
import { createReservation, extendReservationTime } from '#/rental/actions';
import { selectAllRentals, selectSelectedVehicle } from '#/rental/selectors';
import { useRentalRequestPayloadBuilder } from '#/rental-start/request-payload';
import { TaskSheet } from './task-sheet';

/** The hold, which may have a ride or a booking beside it. */
const selectHold = (state: RootState) => selectAllRentals(state).find(({ state }) => state === 'RESERVATION');

/** The vehicle on hold, else the one that the rider looks at and may hold for longer from the start. */
function useSubject() {
  const hold = useAppSelector(selectHold);
  const selected = useAppSelector(selectSelectedVehicle);
  // The current sheets don't put their vehicle into the map's state, as the older ones do.
  const { currentData: shown } = useSelectedVehicle(useVehicleSheetParams().vehicleId);
  // The hold wins even if another vehicle is on show, because a purchase extends the hold too, and
  // the prices must belong to what is bought.
  return hold ?? shown ?? selected;
}

/**
 * Rentals and vehicles both carry a pricingOption, so the cast narrows the subject to that one
 * shared property. The result is undefined as long as there is no subject or no pricing.
 */
export function useExtensionPricing() {
  const { pricingOption } = useSubject() as { pricingOption?: PricingOption };
  return pricingOption?.pricingDetails;
}

const selectFirstCard = ({ payment }: RootState) => payment.creditCards.cards?.[0];
/**
 * A purchase makes one of two requests, so either of them in progress counts as buying.
 */
const selectIsBuying = ({ map }: RootState) =>
  map.reservationExtension.inProgress || map.createReservation.inProgress;

/** Buys minutes for the hold, or a hold with these minutes. */
function useBuyMinutes() {
  const dispatch = useAppDispatch();
  const buildRequest = useRentalRequestPayloadBuilder();
  // The name fits only without a hold. A hold is a rental, so this is then the rental's id, but
  // the branch for a hold returns before it is used.
  const { id: vehicleId } = useSubject() as { id?: number };
  return (minutes: number) => {
    // Read from the store on the press and not on render, so that a hold which has begun or ended
    // in the meantime decides which request is made.
    const hold = selectHold(getState());
    if (hold) {
      dispatch(extendReservationTime({ rentalId: hold.id, time: minutes }));
      return;
    }
    // The builder gets the same start state as the request below, so that type and user group are
    // worked out for a reservation and not for a ride.
    const { type, userGroupCode } = buildRequest({ vehicleId, startRentalState: 'RESERVATION' });
    dispatch(
      createReservation({
        startRentalState: 'RESERVATION',
        vehicleId,
        paidReservationMinutes: minutes,
        userGroupCode: userGroupCode ?? null,
        type,
      }),
    );
  };
}

interface Props {
  onClose(): void;
  /** Called right after the request has been made. */
  onHandleExtend?(): void;
  /**
   * Applied after the content's own style, so it wins where both set the same property.
   */
  style?: StyleProp<ViewStyle>;
}

/** For how long, and for how much, a vehicle can stay on hold. */
export function ExtendReservationContent({ onClose, onHandleExtend, style }: Props) {
  const styles = useStyles(sheet);
  const { colors } = useTheme();
  const pricing = useExtensionPricing();
  const card = useAppSelector(selectFirstCard);
  const isBuying = useAppSelector(selectIsBuying);
  const getPrice = useGetGrossNetPrice();
  const buy = useBuyMinutes();
  const navigation = useAppNavigation();

  // The table maps minutes to a price, so { 15: 1, 30: 2 } offers 15 minutes for 1 and 30 for 2.
  // JavaScript lists whole-number keys in ascending order, which puts the shortest interval first.
  const offered = pricing?.onDemandExtendedReservationPricingDetails?.intervalPrice ?? {};
  // Only null and undefined drop out; a price of 0 remains on offer.
  const prices = Object.entries(offered).filter(([, price]) => price != null);
  // Stays undefined until the rider picks a row, so the default below follows the prices even when
  // they arrive after the first render.
  const [chosen, setChosen] = useState<string>();
  // With 15 and 30 on offer this is 15 until the rider presses the row for 30. NaN stands for
  // nothing to buy and keeps the buy button disabled.
  const minutes = Number.parseInt(chosen ?? prices[0]?.[0] ?? '', 10);
  // The callback runs straight after the dispatch, so it tells nothing about whether the purchase
  // succeeded.
  const extend = () => {
    buy(minutes);
    onHandleExtend?.();
  };

  return (
    <View style={[styles.content, style]} testID={ReservationTestID.extensionView}>
      <View style={styles.header}>
        <BottomSheetTitle variant="label.large" style={styles.title}>
          {strings('Bookings.extendTitle')}
        </BottomSheetTitle>
        <IconButton
          icon="X"
          variant="secondary"
          accessibilityLabel={strings('PointsOfInterest.close')}
          onPress={onClose}
          testID={ReservationTestID.extensionCloseButton}
        />
      </View>
      <View style={styles.rows}>
        {prices.map(([time, price], index) =>
          Number.isNaN(Number.parseInt(time, 10)) ? null : (
            <ListRow
              key={time}
              LeftElement={<Radio selected={Number.parseInt(time, 10) === minutes} aria-hidden />}
              isChosen={Number.parseInt(time, 10) === minutes}
              title={strings('Bookings.extendMinutes', { time })}
              value={stringsWithPrices('Bookings.extendOptionPrice', pricing?.currency, {
                price: getPrice(price),
              })}
              RightElement={null}
              onPress={() => setChosen(time)}
              testID={extensionIntervalTestID(index)}
            />
          ),
        )}
        {card && (
          <ListRow
            LeftElement={<CreditCardIcon card={card} color={colors.text.strong} />}
            title={card.type === PAYPAL ? limitTextLength(card.owner ?? '', 25) : getCardLabel(card)}
            value={strings('Payment.switch')}
            onPress={() => navigation.navigate(RootRoute.Payment)}
            testID={ReservationTestID.extensionPaymentButton}
          />
        )}
      </View>
      <ActionBar
        note={strings('Bookings.extendTerms')}
        main={{
          title: strings('Bookings.extendBuy'),
          isLoading: isBuying,
          disabled: isBuying || Number.isNaN(minutes),
          onPress: extend,
          testID: ReservationTestID.extensionBuyButton,
        }}
      />
    </View>
  );
}

/** Lets the rider of a held vehicle hold it longer. */
export function ExtendReservationSheet() {
  // The same close serves the X button and a purchase, so the sheet may be gone while the request
  // is still running.
  const ref = useRef<BottomSheetRef>(null);
  const close = () => ref.current?.close();
  return (
    <TaskSheet ref={ref} minHeight={200}>
      <ExtendReservationContent onClose={close} onHandleExtend={close} />
    </TaskSheet>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  content: { gap: spacing['4'] },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  title: { flex: 1 },
  /** The rows bring a distance of their own from the edge. */
  rows: { marginHorizontal: -spacing['4'] },
}));
