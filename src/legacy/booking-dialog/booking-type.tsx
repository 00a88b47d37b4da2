/*
 * Asks whether a trip is personal or for the rider's company, and writes the answer to the booking
 * draft when the rider goes on. Until then the choice and the reason live in the screen's own
 * state, so leaving early changes nothing in the draft. One code stands for the choice: the
 * personal type, the group code of the company, or an empty string for none yet. A booking that is
 * being changed shows its choice locked, but the rider can still go on.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { selectBooking } from '#/backend/auth/selectors';
import { BookingDialogTestID as TestID } from '#/bookings/booking-dialog-test-ids';
import { Text, Title } from '#/components/legacy';
import { Button } from '#/components/legacy/app-button';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { cardShadow } from '#/components/legacy/shadows';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { setBookingData } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { PERSONAL_TYPE } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { PaymentInfo } from '../payment-info';
import { FloatingLabelTextInput } from './floating-label-text-input';
import { stepHeader } from './header';
import { useStep } from './leaving';
import { cardFace, cardInk } from './look';

export const chooseBookingTypeNavigationOptions = ({ navigation }: ScreenProps) =>
  stepHeader({
    title: <HeaderTitle>{strings('Bookings.bookingType.title')}</HeaderTitle>,
    back: () => navigation.goBack(),
  });

/** The first choice of a booking that is changed is what it already says. */
function firstChoice() {
  // A new booking starts with an empty code, so no trip type is preset and the next button waits
  // for a tap. A changed booking with the personal type starts there, without a reason. Any other
  // starts with its group code, so 'G1' with the reason 'Visit' comes back as just that pair.
  const { editedBooking, rentalType, userGroupCode, reason } = getState().map.bookingData;
  if (!editedBooking) return { code: '', reason: '' };
  if (rentalType === PERSONAL_TYPE) return { code: PERSONAL_TYPE, reason: '' };
  return { code: userGroupCode || '', reason: reason || '' };
}

/** Who pays for the trip: the rider, or their company. */
export function ChooseBookingType() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  // Locks both cards and the reason field, and lifts the demand for a reason, since a rider who
  // can't write one would otherwise be stuck. The notice about the lock appears only if there is a
  // company card to choose.
  const isEditing = useAppSelector(({ map }) => Boolean(map.bookingData.editedBooking));
  // The first approved membership is the only one offered. Without one there is no business card,
  // and the personal trip is the only choice.
  const business = useAppSelector(({ business }) =>
    business.getAllBusinesses.memberships?.find(({ approvalState }) => approvalState === 'APPROVED'),
  );
  // An unset or empty mode counts as 'disabled', which hides the reason field. 'required' shows it
  // and blocks the next button until something is written; any other mode shows it as optional.
  const reasonMode = useAppSelector((state) => selectBooking(state).reason?.businessUser || 'disabled');
  // The function itself is passed, not its result, so React runs it for the first render only.
  // Later changes of the draft don't overwrite what the rider has picked or typed.
  const [first] = useState(firstChoice);
  const [code, setCode] = useState(first.code);
  const [reason, setReason] = useState(first.reason);
  useStep('ChooseBookingType');

  // An empty code is not personal either, which is why the next button checks for a missing code
  // separately.
  const isPersonal = code === PERSONAL_TYPE;
  // The reason of a booking that is changed can't be written any more.
  const lacksReason = !isPersonal && !reason && reasonMode === 'required' && !isEditing;
  const goOn = () => {
    // Everything that isn't personal is counted as BUSINESS. The group code and the reason are not
    // sent.
    track(AnalyticsEvent.TripTypeSelected, {
      rentalType: isPersonal ? PERSONAL_TYPE : 'BUSINESS',
      flow: 'legacy',
    });
    // Both fields are written in either case. A rider who goes back and changes from business to
    // personal would otherwise keep the company's code and reason in the draft.
    dispatch(
      setBookingData(isPersonal ? { userGroupCode: '', reason: '' } : { userGroupCode: code, reason }),
    );
    // Comes after the dispatch, so the next step already finds the new user group in the draft.
    navigation.navigate('ChooseVehicleType');
  };
  const card = (option: string) => ({
    isSelected: code === option,
    isLocked: isEditing,
    // Changes the code only. A reason already typed stays in the state, so it is there again when
    // the rider looks at the personal trip and returns to the business one.
    onPress: () => setCode(option),
  });
  // The next button stands outside the scrolling area, so it stays in reach however long the cards
  // are. Taps are handled while the keyboard is open, so choosing a card after typing takes one
  // tap, not two.
  return (
    <SafeAreaView
      edges={['bottom', 'left', 'right']}
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={TestID.bookingTypeScreen}
    >
      <ScrollView contentContainerStyle={styles.cards} keyboardShouldPersistTaps="handled">
        <TripCard
          {...card(PERSONAL_TYPE)}
          title={strings('Bookings.bookingType.personal')}
          testID={TestID.personalTripOption}
        >
          <PaymentInfo />
        </TripCard>
        {business ? (
          <TripCard
            {...card(business.code ?? '')}
            title={strings('Bookings.bookingType.business')}
            testID={TestID.businessTripOption}
            below={
              code === business.code && reasonMode !== 'disabled' ? (
                <FloatingLabelTextInput
                  multiline
                  placeholder={strings('Booking.reason')}
                  value={reason}
                  onChangeText={setReason}
                  readOnly={isEditing}
                  style={styles.reason}
                />
              ) : null
            }
          >
            <Text style={[styles.company, { color: cardInk() }]}>{business.name}</Text>
          </TripCard>
        ) : null}
      </ScrollView>
      {isEditing && business ? (
        <Text style={[styles.locked, { color: ink(Colors.colors.ORANGE_200) }]}>
          {strings('Booking.noBookingTypeEdit')}
        </Text>
      ) : null}
      <Button
        text={strings('Booking.nextStep')}
        disabled={!code || lacksReason}
        onPress={goOn}
        style={styles.next}
        testID={TestID.bookingTypeNextButton}
      />
    </SafeAreaView>
  );
}

interface TripCardProps {
  title: string;
  isSelected: boolean;
  isLocked: boolean;
  onPress(): void;
  /**
   * Drawn inside the touchable row, so a tap on it selects the card.
   */
  children: React.ReactNode;
  /**
   * Drawn under the touchable row but within the card's border, so a tap into the reason field
   * doesn't count as a tap on the card.
   */
  below?: React.ReactNode;
  testID: string;
}

function TripCard({ title, isSelected, isLocked, onPress, children, below, testID }: TripCardProps) {
  const { GRAY_100, GRAY_1000 } = Colors.colors;
  // Also the border colour of a card that isn't selected. The border is there all the time and
  // only changes colour, so the content doesn't shift when a card is selected.
  const face = cardFace();
  // Colours the ring in both states, but the disc and the card's border only when selected.
  // Otherwise these take the face colour and blend in.
  const mark = cardInk(isSelected ? GRAY_1000 : GRAY_100);
  return (
    <View style={[styles.card, { backgroundColor: face, borderColor: isSelected ? mark : face }]}>
      <TouchableOpacity
        accessibilityRole="radio"
        {...ariaState({ checked: isSelected, disabled: isLocked })}
        disabled={isLocked}
        onPress={onPress}
        style={styles.row}
        testID={testID}
      >
        <View style={styles.texts}>
          <Title style={[styles.title, { color: cardInk() }]}>{title}</Title>
          {children}
        </View>
        <View style={[styles.ring, { borderColor: mark }]}>
          <View style={[styles.disc, { borderColor: face, backgroundColor: isSelected ? mark : face }]} />
        </View>
      </TouchableOpacity>
      {below}
    </View>
  );
}

/**
 * The ring is 20 wide with a border of 2, which leaves 16 for the disc. The disc's own border of 2
 * has the face colour, so a selected card shows a dot of 12 with a gap around it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  cards: { gap: 16, paddingVertical: 16 },
  card: {
    width: '90%',
    alignSelf: 'center',
    gap: 16,
    padding: 20,
    borderWidth: 2,
    borderRadius: 12,
    ...cardShadow,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, alignItems: 'flex-start', gap: 8 },
  title: { fontSize: 16, fontWeight: '600' },
  company: { fontSize: 14, fontWeight: '700' },
  ring: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 10,
  },
  disc: { width: 16, height: 16, borderWidth: 2, borderRadius: 8 },
  reason: { height: 104 },
  locked: { textAlign: 'center', fontSize: 13, lineHeight: 18, paddingHorizontal: 24, paddingBottom: 12 },
  next: { width: '90%', alignSelf: 'center', marginBottom: 12 },
});
