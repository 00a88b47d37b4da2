/*
 * Asks the rider to confirm giving up a reservation, in some cases together with the reasons. The
 * route params bring the rental, the category and whether the vehicle was too far, and the
 * category in the store brings the tags. Without tags the sheet is a plain yes-or-no question;
 * with them it shows chips and keeps the confirm button disabled until one is chosen. Confirming
 * dispatches the cancellation and dismisses all sheets, while the other button closes this sheet
 * through its ref.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { type BottomSheetRef, BottomSheetTitle } from '#/components/bottom-sheet';
import { cancellationTagTestID } from '#/components/legacy/reservation-test-ids';
import { Settings, useSettings } from '#/components/settings';
import { Button, Chip, Icon, StyleSheet, Text, useStyles } from '#/design';
import { useAppDispatch } from '#/foundation/store';
import { operatorStrings, strings } from '#/foundation/texts/translations';
import { useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { cancelReservation } from '#/rental/actions';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { ActiveReservationTestID } from '../reservation-test-ids';
import { TaskSheet } from './task-sheet';

/**
 * Shared by all renders, so that the hook returns the same array each time there are no tags.
 */
const noTags: string[] = [];

/** The reasons to choose from, where the operator wants to know one and the rider has seen the vehicle. */
function useCancellationTags() {
  const { categoryId, vehicleTooFar } = useSheetRouteParams('CancelReservation');
  const { cancelReservationFeedback } = useSettings().getSetting(Settings.RENTAL);
  const tags = useSelectedVehicleCategory(categoryId)?.sharedProperties?.cancellationTags;
  // A setting that is off, a vehicle too far away or a category without tags makes the left side
  // falsy, and the fallback then spares callers a check for undefined. An empty list of tags
  // passes through and has the same effect.
  return (cancelReservationFeedback && !vehicleTooFar && tags) || noTags;
}

/** Asks before a held vehicle is given back. */
export function CancelReservationBottomSheet() {
  const styles = useStyles(sheet);
  const ref = useRef<BottomSheetRef>(null);
  const dispatch = useAppDispatch();
  const { dismissAll } = useSheetNavigation();
  const { rentalId } = useSheetRouteParams('CancelReservation');
  const tags = useCancellationTags();
  const [chosen, setChosen] = useState<string[]>([]);
  const asksWhy = tags.length > 0;

  // Builds a new array each time, since React compares state by reference. The order of tapping is
  // kept: tapping a, b and then a again leaves only b.
  const toggle = (tag: string) =>
    setChosen(chosen.includes(tag) ? chosen.filter((one) => one !== tag) : [...chosen, tag]);
  const confirm = () => {
    // Without a rental there is nothing to cancel, and the sheet stays open.
    if (rentalId === undefined) return;
    // The raw tags are sent, not their translated labels: a and b become "CancelledReasons: a;b".
    const ratingDescription = `CancelledReasons: ${chosen.join(';')}`;
    // With nothing chosen the feedback is undefined and the text built above goes unused.
    const feedback = chosen.length ? { rentalId, rating: null, ratingDescription } : undefined;
    dispatch(cancelReservation({ rentalId, feedback }));
    // The sheets go away right after the dispatch, without waiting for the outcome of the request.
    dismissAll();
  };

  return (
    <TaskSheet ref={ref} minHeight={100}>
      <View style={styles.header}>
        <View style={styles.frame}>
          <Icon name="Clock" size="5" color="error.base" />
        </View>
        <BottomSheetTitle variant="label.large" style={styles.title}>
          {strings('CancelReservation.confirmationModal.title')}
        </BottomSheetTitle>
      </View>
      <Text variant="paragraph.medium" color="text.soft">
        {strings(`CancelReservation.${asksWhy ? 'feedbackModal.title' : 'confirmationModal.description'}`)}
      </Text>
      {asksWhy && (
        <View style={styles.tags}>
          {tags.map((tag, index) => (
            <Chip
              key={tag}
              label={operatorStrings(tag)}
              variant={chosen.includes(tag) ? 'filled' : 'outlined'}
              color={chosen.includes(tag) ? 'primary' : 'secondary'}
              accessibilityState={{ selected: chosen.includes(tag) }}
              onPress={() => toggle(tag)}
              testID={cancellationTagTestID(index)}
            />
          ))}
        </View>
      )}
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button
            variant="outline"
            title={strings(asksWhy ? 'CancelReservation.feedbackModal.goBackButton' : 'Modal.no')}
            onPress={() => ref.current?.close()}
          />
        </View>
        <View style={styles.button}>
          <Button
            title={strings(asksWhy ? 'CancelReservation.feedbackModal.buttonLabel' : 'Modal.yes')}
            disabled={asksWhy && !chosen.length}
            onPress={confirm}
            testID={ActiveReservationTestID.cancelConfirmButton}
          />
        </View>
      </View>
    </TaskSheet>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  frame: {
    width: spacing['10'],
    height: spacing['10'],
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.round,
    backgroundColor: colors.red[50],
  },
  title: { flex: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['2'] },
  buttons: { flexDirection: 'row', gap: spacing['3'] },
  button: { flex: 1 },
}));
