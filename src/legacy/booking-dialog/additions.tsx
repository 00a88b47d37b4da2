/*
 * Lets the rider add extras to a booking and keeps the choice in the booking draft of the store,
 * not in the screen. The chosen vehicle, the times and the user group decide which additions are
 * requested. Once the offer arrives, an effect matches the draft to it, and from then on each tap
 * on a card writes a new list to the draft. Prices are reduced to lines of text before they are
 * drawn, net or gross as the settings say.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { selectBooking, selectShowGrossPrice } from '#/backend/auth/selectors';
import {
  bookingDialogAdditionTestID as additionTestID,
  BookingDialogTestID,
} from '#/bookings/booking-dialog-test-ids';
import { stationMoment } from '#/bookings/booking-station';
import { Spinner, Text } from '#/components/legacy';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { perTimeUnit } from '#/components/pricing';
import { Colors } from '#/design/theming/legacy-palette';
import { type BookingDraft, setBookingData } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FEATURES_SECTION, SECOND_SECTION_TYPE } from '#/foundation/constants';
import { useExplained } from '#/foundation/failure/use-explained';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { hasFeaturesStep } from './category';
import { selectPickUpZone, selectReturnZone } from './ends';
import { stepHeader } from './header';
import { closeDialog, returnToSection, useStep } from './leaving';
import { type Addition, type AdditionPrice, useRentalAdditions } from './queries';
import { BookingDialogStatus, floatingBar } from './status-bar';
import { InsuranceAdditionCard } from './widgets';
import { SelectableCard, selectableCardText as texts } from './widgets/selectable-card';

export const addAdditionsNavigationOptions = ({ navigation }: ScreenProps) =>
  stepHeader({
    title: <HeaderTitle>{strings('Bookings.additionsTitle')}</HeaderTitle>,
    // Runs on a tap and outside any component, so it reads the store directly at that moment
    // instead of through hooks.
    back() {
      const { bookingData, vehiclesCategories } = getState().map;
      const category = vehiclesCategories.categories.find(({ id }) => id === bookingData.vehicle?.categoryId);
      const { featuresDescriptionScreen } = selectBooking(getState()).properties ?? {};
      const hasFeatures = featuresDescriptionScreen && hasFeaturesStep(category);
      // The section and the screen have to change together. Both go to the features step only if
      // the setting is on and the chosen category has such a step; otherwise both go to the choice
      // of the vehicle type, so that going back never lands on a step that was skipped.
      returnToSection(hasFeatures ? FEATURES_SECTION : SECOND_SECTION_TYPE);
      navigation.navigate(hasFeatures ? 'VehicleFeatures' : 'ChooseVehicleType');
    },
    close: () => closeDialog('AddAdditions'),
  });

/**
 * The code that gets special treatment twice: isShown asks for an estimation before it lists this
 * addition, and the screen draws it with a card of its own.
 */
const INSURANCE = 'INSURANCE';

/**
 * The keys are the kinds of price found in an addition's pricingInformation. A kind that is
 * missing here still gives a price line, only without a label.
 */
const priceLabels: Record<string, TextKey> = {
  unlock: 'Bookings.additionsPricingInformation.rental',
  driving: 'Bookings.additionsPricingInformation.driving',
  parking: 'Bookings.additionsPricingInformation.parking',
  reservation: 'Bookings.additionsPricingInformation.reservation',
  estimation: 'Bookings.additionsPricingInformation.estimation',
};

/** "€12.00 / day" */
function getPriceString(price: number, { timeUnit }: AdditionPrice, currency?: string) {
  const text = stringsWithPrices('Bookings.additionsPricingInformation.price', currency, { price }, {}, 2);
  return timeUnit ? `${text} / ${perTimeUnit(timeUnit)}` : text;
}

/** The price line of an addition; none where it costs nothing. */
function getAdditionPrice({ pricingInformation }: Addition, showGrossPrice: boolean, currency?: string) {
  // With gross prices on, an unlock price of 11.9 gross and a parking price of 0 give one line,
  // for unlock. The zero is dropped because flatMap flattens the empty array away.
  return Object.entries(pricingInformation ?? {}).flatMap(([kind, price]) => {
    const value = showGrossPrice ? price?.gross : price?.net;
    // Missing, null, zero and negative prices give no line. Written as !(value > 0), the test
    // drops NaN as well, which value <= 0 would let through.
    if (!price || typeof value !== 'number' || !(value > 0)) return [];
    const label = priceLabels[kind];
    return {
      kind,
      label: label && `${strings(label)}: `,
      text: getPriceString(value, price, currency),
    };
  });
}

/**
 * Insurance is listed only with an estimation of its price. Other additions are listed even when
 * they have no price, and internal ones are not listed at all.
 */
const isShown = ({ code, isInternal, pricingInformation }: Addition) =>
  !isInternal && (code !== INSURANCE || Boolean(pricingInformation?.estimation));

/** From when to when the additions are valid, by the clocks of the stations. */
function useValidity() {
  const { startTime, endTime } = useAppSelector(({ map }) => map.bookingData);
  const zone = useAppSelector(selectPickUpZone);
  const endZone = useAppSelector(selectReturnZone);
  // Both times are needed for the sentence, so until the draft has them the insurance card gets
  // undefined instead of half a period.
  if (!startTime || !endTime) return undefined;
  // Each end is written in its own zone: the start in that of the pick-up, the end in that of the
  // return. One shared zone would show a wrong hour for a trip between zones.
  const write = (time: string, there?: string) => stationMoment(time, there).format('DD/MM/YYYY, HH:mm');
  return `${strings('Booking.insurance.validFor')} ${write(startTime, zone)} - ${write(endTime, endZone)}`;
}

type Chosen = Pick<BookingDraft, 'additions' | 'preselectedAdditions'>;

/**
 * The additions that are chosen once the offer is known. Where there is no offer, a changed booking keeps what it
 * has.
 */
export function chooseOffered({ additions, preselectedAdditions }: Chosen, offered: Addition[]) {
  // Additions booked earlier win over the present choice as soon as one of them is on offer. With
  // A, B and C offered, A and D chosen and B preselected, the result is B alone. Without a
  // preselection it is A, since D is not offered.
  const booked = offered.filter(({ code }) => preselectedAdditions?.includes(code));
  // The vehicle chosen before may have had other additions. They would be paid for, with no row to remove them.
  const kept = (additions as Addition[]).filter(({ code }) => offered.some((one) => one.code === code));
  // An empty offer leaves nothing to match, so the list comes out empty and areAdditionsChosen is
  // false. That flag tells this case from an offer of which the rider took nothing, where it is
  // true.
  return { areAdditionsChosen: offered.length > 0, additions: booked.length ? booked : kept };
}

const noAdditions: Addition[] = [];

/** The step for what the rider takes along: insurance, a child seat. */
export function AddAdditions() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const data = useAppSelector(({ map }) => map.bookingData);
  const showGrossPrice = useAppSelector(selectShowGrossPrice);
  const validity = useValidity();
  const vehicle = data.vehicle as { branchId?: number; categoryId?: number; currency?: string } | undefined;
  // The branch of the chosen vehicle goes first. The one in the draft fills in only when the
  // vehicle has none, and an empty or zero value there is passed as undefined.
  const { additions, loading, error } = useRentalAdditions({
    branchId: vehicle?.branchId ?? (data.branchId || undefined),
    vehicleCategoryId: vehicle?.categoryId,
    bookingStartTime: data.startTime,
    bookingEndTime: data.endTime,
    userGroupCode: data.userGroupCode,
  });
  useExplained(error);
  const selected = data.additions as Addition[];
  useStep('AddAdditions');

  // Must not depend on data.additions. chooseOffered builds a new array on each call, so the
  // effect would set itself off again and again, and each tap on a card would be undone by the
  // preselected additions.
  useEffect(() => {
    if (additions) dispatch(setBookingData(chooseOffered(data, additions)));
  }, [additions, data.preselectedAdditions]);

  // Compares codes, not objects, because an addition kept in the draft need not be the same object
  // as the one in the current offer.
  const isSelected = ({ code }: Addition) => selected.some((one) => one.code === code);
  const toggle = (addition: Addition) => {
    const { code, name } = addition;
    // Worked out before the dispatch, so it is the state after the tap. The event and the new list
    // both use it and can't disagree. An addition without a code or a name is toggled but not
    // tracked.
    const isAdded = !isSelected(addition);
    if (code && name) {
      track(AnalyticsEvent.AdditionToggled, {
        additionCode: code,
        additionName: name,
        selected: isAdded,
        flow: 'legacy',
      });
    }
    dispatch(
      setBookingData({
        additions: isAdded ? [...selected, addition] : selected.filter((one) => one.code !== code),
      }),
    );
  };

  // Filters the view only. chooseOffered gets the whole offer, so the draft can hold an addition
  // that has no card here. While loading, the spinner is checked first, so the text for an empty
  // list doesn't flash up.
  const shown = (additions ?? noAdditions).filter(isShown);
  return (
    <View
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={BookingDialogTestID.additionsScreen}
    >
      {loading ? (
        <View style={styles.middle}>
          <Spinner />
        </View>
      ) : shown.length ? (
        <ScrollView contentContainerStyle={styles.list}>
          {shown.map((addition, index) =>
            addition.code === INSURANCE ? (
              <InsuranceAdditionCard
                key={addition.code}
                addition={addition}
                isSelected={isSelected(addition)}
                handleAdditionPressed={() => toggle(addition)}
                validForString={validity}
                currency={vehicle?.currency}
                showGrossPrice={showGrossPrice}
              />
            ) : (
              <SelectableCard
                key={addition.code}
                isSelected={isSelected(addition)}
                onPress={() => toggle(addition)}
                testID={additionTestID(index)}
              >
                <Text style={[texts.name, { color: ink() }]}>{addition.name}</Text>
                {addition.description ? (
                  <Text style={[texts.line, { color: ink(Colors.colors.GRAY_700) }]}>
                    {addition.description}
                  </Text>
                ) : null}
                <Prices lines={getAdditionPrice(addition, showGrossPrice, vehicle?.currency)} />
              </SelectableCard>
            ),
          )}
        </ScrollView>
      ) : (
        <View style={styles.middle}>
          <Text style={[texts.line, styles.nothing, { color: ink() }]}>
            {strings('Bookings.noAdditions')}
          </Text>
        </View>
      )}
      <BookingDialogStatus nextScreen="InfoSection" customContainerStyles={floatingBar} />
    </View>
  );
}

/**
 * A single price stands alone without its label; labels appear from two prices on, where they are
 * needed to tell them apart. No lines give an empty array, which draws nothing.
 */
function Prices({ lines }: { lines: ReturnType<typeof getAdditionPrice> }) {
  const color = { color: ink() };
  if (lines.length === 1) return <Text style={[styles.price, color]}>{lines[0]?.text}</Text>;
  return lines.map(({ kind, label, text }) => (
    <View key={kind} style={styles.line}>
      <Text style={[texts.line, color]}>{label}</Text>
      <Text style={[texts.line, color]}>{text}</Text>
    </View>
  ));
}

/**
 * The large bottom padding of the list lets the last card scroll clear of the status bar that
 * floats over it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  nothing: { textAlign: 'center' },
  list: { gap: 16, paddingTop: 16, paddingBottom: 150 },
  price: { fontSize: 16, fontWeight: '600' },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
});
