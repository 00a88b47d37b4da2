/*
 * Asks how clean a vehicle is and submits the answer for a rental. The content draws the question,
 * the answers and the dismiss button and hands each press to its callbacks, so it can also stand
 * outside this sheet. The sheet supplies these callbacks: it takes the rental from the route
 * params, submits one answer at most and closes without waiting for the request.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { type CleanlinessRating, useSubmitCleanlinessRatingMutation } from '#/backend/queries';
import { type BottomSheetRef, BottomSheetTitle } from '#/components/bottom-sheet';
import { Chip, Icon, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { useSheetRouteParams } from '#/map/sheets';
import { TaskSheet } from './task-sheet';

export const CleanlinessRatingTestID = createTestIDFactory('cleanliness-rating', {
  dismissButton: 'dismiss-button',
});

/**
 * Pairs the value that is submitted with the key of its text, in the order of the chips. The keys
 * are translated on render, as this list is built just once, when the module loads.
 */
const answers: [value: CleanlinessRating, label: TextKey][] = [
  ['NOT_CLEAN', 'CleanlinessRating.notClean'],
  ['CLEAN_ENOUGH', 'CleanlinessRating.cleanEnough'],
  ['CLEAN', 'CleanlinessRating.clean'],
];

interface ContentProps {
  onSelect(value: CleanlinessRating): void;
  onClose(): void;
  /**
   * Disables the answers but not the dismiss button, so the rider can still leave during a
   * request.
   */
  isLoading?: boolean;
}

/** The question with its three answers. Whoever shows it sends the answer. */
export function CleanlinessRatingContent({ onSelect, onClose, isLoading = false }: ContentProps) {
  const styles = useStyles(sheet);
  return (
    <>
      <View style={styles.header}>
        <BottomSheetTitle variant="paragraph.medium" textAlign="center" style={styles.question}>
          {strings('CleanlinessRating.title')}
        </BottomSheetTitle>
        <PressableWithScale
          accessibilityRole="button"
          accessibilityLabel={strings('CleanlinessRating.dismiss')}
          hitSlop={12}
          onPress={onClose}
          testID={CleanlinessRatingTestID.dismissButton}
        >
          <Icon name="X" size={24} color="text.strong" />
        </PressableWithScale>
      </View>
      <View style={styles.answers}>
        {answers.map(([value, label]) => (
          <Chip
            key={value}
            label={strings(label)}
            color="secondary"
            size="xlarge"
            disabled={isLoading}
            onPress={() => onSelect(value)}
          />
        ))}
      </View>
    </>
  );
}

/** The question at the start of a ride, when nobody can blame the rider for what they find. */
export function CleanlinessRatingBottomSheet() {
  const ref = useRef<BottomSheetRef>(null);
  const { rentalId } = useSheetRouteParams('CleanlinessRating');
  const [submit] = useSubmitCleanlinessRatingMutation();
  // A ref changes at once and without a new render, so a second press that comes before React has
  // rendered again already sees it. State would still show the old value there.
  const hasAnswered = useRef(false);
  const close = () => ref.current?.close();
  // The first answer counts: pressing CLEAN and then NOT_CLEAN while the sheet slides away submits
  // only CLEAN. The second press merely asks the sheet to close again.
  const answer = (cleanlinessRating: CleanlinessRating) => {
    // The sheet can still be pressed while it slides away.
    if (rentalId && !hasAnswered.current) submit({ rentalId, cleanlinessRating });
    hasAnswered.current = true;
    close();
  };
  return (
    <TaskSheet ref={ref} minHeight={150}>
      <CleanlinessRatingContent onSelect={answer} onClose={close} />
    </TaskSheet>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['4'] },
  question: { flex: 1 },
  answers: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: spacing['2'] },
}));
