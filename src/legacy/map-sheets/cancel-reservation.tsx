/*
 * Leads through giving back a held vehicle with up to two modals, a yes-or-no question and a
 * choice of reasons. Two operator settings decide which of them appear, and a local flag moves
 * from the first to the second. Both end in the handler's cancel or close functions: cancel
 * dispatches the cancellation and then closes, while close only tells the dialog host that
 * cancelling is over.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { ButtonSubmit, ModalBottom, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { cancellationTagTestID, ReservationTestID } from '#/components/legacy/reservation-test-ids';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { operatorStrings, strings } from '#/foundation/texts/translations';
import { selectRentalCategory } from '#/map/dialogs/conditions';
import { useChangeDialogs } from '#/map/dialogs/host';
import { cancelReservation } from '#/rental/actions';
import { selectActiveRental } from '#/rental/selectors';
import { NoticeFrame } from './notice-frame';

/**
 * Stands in when the category has no cancellation tags; the modal then shows just its title and
 * button.
 */
const noTags: string[] = [];

/** Asks before a held vehicle is given back, why, or both, as the operator wants it. */
export function CancelReservationModalsHandler() {
  const dispatch = useAppDispatch();
  const rentalId = useAppSelector((state) => selectActiveRental(state).id);
  const { cancelReservationConfirmation: asksFirst, cancelReservationFeedback: asksWhy } =
    useAppSelector(selectRentalSettings);
  const change = useChangeDialogs();
  // Matters only when both modals are wanted: it is set by the yes and lets the next render go on
  // to the reasons.
  const [isConfirmed, setConfirmed] = useState(false);
  const close = () => change({ isCancelling: false });
  // The question also closes when the hold ends meanwhile: the next hold isn't the one to be given back.
  useEffect(() => close, []);
  /** Gives the vehicle back. The reason may be missing: a rider who has said yes needn't give one. */
  const cancel = (ratingDescription?: string) => {
    // Without an active rental there is nothing to give back, but the dialog still closes.
    if (rentalId) {
      // The description is left out altogether when no reason was given, since spreading false
      // adds no key.
      const feedback = {
        rentalId,
        rating: null,
        ...(ratingDescription !== undefined && { ratingDescription }),
      };
      dispatch(cancelReservation(asksWhy ? { rentalId, feedback } : { rentalId }));
    }
    close();
  };

  // With both settings on, yes leads to the reasons and nothing is cancelled yet. With only the
  // question, yes cancels at once. With only the reasons, this step is skipped.
  if (asksFirst && !isConfirmed)
    return (
      <CancelReservationConfirmationModal
        onNo={close}
        onYes={() => (asksWhy ? setConfirmed(true) : cancel())}
      />
    );
  return asksWhy && <CancelReservationFeedbackModal onDone={cancel} />;
}

/**
 * Closing the modal or using the back button counts as no, so the vehicle is given back only by
 * pressing yes.
 */
function CancelReservationConfirmationModal({ onNo, onYes }: { onNo(): void; onYes(): void }) {
  return (
    <ModalBottom isOpen backButtonClose closeModal={onNo}>
      <NoticeFrame
        icon="clock"
        iconColor={Colors.colors.DANGER}
        title={strings('CancelReservation.confirmationModal.title')}
        description={strings('CancelReservation.confirmationModal.description')}
      >
        <View style={styles.buttons}>
          <View style={styles.button}>
            <ButtonSubmit white text={strings('Modal.no')} call={onNo} />
          </View>
          <View style={styles.button}>
            <ButtonSubmit
              text={strings('Modal.yes')}
              call={onYes}
              customButtonWrapperStyles={{ backgroundColor: Colors.colors.DANGER }}
              testID={ReservationTestID.cancelConfirmButton}
            />
          </View>
        </View>
      </NoticeFrame>
    </ModalBottom>
  );
}

/**
 * Each way out of this modal gives the vehicle back: closing it calls onDone without a reason, and
 * the button calls it with the chosen tags.
 */
function CancelReservationFeedbackModal({ onDone }: { onDone(reasons?: string): void }) {
  const tags =
    useAppSelector((state) => selectRentalCategory(state)?.sharedProperties?.cancellationTags) ?? noTags;
  const [chosen, setChosen] = useState<string[]>([]);
  // Tags stay in the order in which they were pressed. With A and B chosen, pressing A leaves B,
  // and pressing A again gives B, A.
  const toggle = (tag: string) =>
    setChosen(chosen.includes(tag) ? chosen.filter((one) => one !== tag) : [...chosen, tag]);
  const { BLACK_100, BLACK_200, GRAY_100, WHITE } = Colors.colors;
  // The tags are sent as the operator's raw values and only translated for display. Choosing A and
  // B sends "CancelledReasons: A; B". The button works without a choice too and then sends the
  // prefix alone, unlike closing, which sends no description.
  return (
    <ModalBottom isOpen backButtonClose closeModal={() => onDone()}>
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {strings('CancelReservation.feedbackModal.title')}
      </Title>
      <View style={styles.tags}>
        {tags.map((tag, index) => {
          // Decides the colours as well as the checked state, so that what is seen and what a
          // screen reader says agree.
          const isChosen = chosen.includes(tag);
          return (
            <TouchableOpacity
              key={tag}
              accessibilityRole="checkbox"
              aria-checked={isChosen}
              onPress={() => toggle(tag)}
              style={[
                styles.tag,
                {
                  backgroundColor: isChosen ? BLACK_100 : WHITE,
                  borderColor: isChosen ? ink() : GRAY_100,
                },
              ]}
              testID={cancellationTagTestID(index)}
            >
              <Text style={[styles.label, { color: isChosen ? WHITE : BLACK_200 }]}>
                {operatorStrings(tag)}
              </Text>
            </TouchableOpacity>
          );
        })}
      </View>
      <ButtonSubmit
        text={strings('CancelReservation.feedbackModal.buttonLabel')}
        call={() => onDone(`CancelledReasons: ${chosen.join('; ')}`)}
        testID={ReservationTestID.cancelFeedbackDoneButton}
      />
    </ModalBottom>
  );
}

/**
 * A tag is at least 44 high with a radius of 22, which gives it round ends, and tags that don't
 * fit in a line wrap to the next.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  title: { fontSize: 18, lineHeight: 23, fontWeight: '700' },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginVertical: 20 },
  tag: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16, borderWidth: 1, borderRadius: 22 },
  label: { fontSize: 15, lineHeight: 20 },
});
