/*
 * Shows the finished ride with its rating and takes the rider away once, by closing or by Done.
 * Both ways run through leave, which tracks the outcome, may ask for a store review and then
 * uncovers the next summary or returns to the bottom of the stack. Done also submits the feedback,
 * after leaving. The stars and tags are held here, while Rating only draws them and reports taps.
 */
import { useEffect, useRef, useState } from 'react';
import { ListItemRentals } from '#/bookings/ride-card';
import { HeadedPage } from '#/components/layouts';
import { useBackButton } from '#/components/use-back-button';
import { ActionBar } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { getState, useAppDispatch } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { setMultipleRentalProcess, submitFeedback } from '#/rental/actions';
import { selectAllRentals } from '#/rental/selectors';
import { Rating } from './rating';
import { appStoreRating } from './store-review';

declare module '#/foundation/navigation' {
  interface RouteParams {
    Summary: { rental: Rental };
  }
}

export const RentalSummaryTestID = createTestIDFactory('rental-summary', { doneButton: 'done-button' });

/**
 * Without the swipe back, a rider leaves through the page's own controls or the back button, which
 * go through leave.
 */
export const summaryNavigationOptions = { headerShown: false, gestureEnabled: false };

const PERFECT = 5;

/** What the ride has cost, and how it was. Rides that ended together have a summary each, on top of each other. */
export function Summary() {
  const { track } = useAnalytics();
  const { key, params } = useRoute('Summary');
  const { rental } = params;
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const [rating, setRating] = useState(0);
  const [selectedTags, setSelectedTags] = useState<string[]>([]);
  // A second tap would close the next summary, unrated.
  const hasLeft = useRef(false);

  // Tracks the view once on mounting; the cleanup runs when the screen goes away, however that
  // happens.
  useEffect(() => {
    track(AnalyticsEvent.TripSummaryViewed);
    // The common progress also ends when a link or another screen leads the rider away.
    return () => void dispatch(setMultipleRentalProcess(false, null, ''));
  }, [dispatch]);

  const toggleTag = (tag: string) =>
    setSelectedTags((tags) => (tags.includes(tag) ? tags.filter((one) => one !== tag) : [...tags, tag]));

  // Returns true for the call that really left and false for later ones, so that finish can tell
  // whether to submit.
  const leave = (trackOutcome: () => void) => {
    if (hasLeft.current) return false;
    hasLeft.current = true;
    trackOutcome();
    // Only the last summary asks for a review: who still rides with others has no time for that.
    if (!selectAllRentals(getState()).some(({ state }) => state === 'ACTIVE'))
      appStoreRating().catch(captureException);
    const { routes } = navigation.getState();
    // With routes Map, Summary A, Summary B, leaving B finds A below and pops one; leaving A finds
    // Map and pops to the top. A key that isn't found gives undefined and also pops to the top.
    const below = routes[routes.findIndex((route) => route.key === key) - 1];
    if (below?.name === 'Summary') navigation.pop();
    else navigation.popToTop();
    return true;
  };

  const close = () => leave(() => track(AnalyticsEvent.TripRatingDismissed, { method: 'closed' }));
  useBackButton(close);

  const finish = () => {
    const isRated = leave(() => {
      if (!rating) return track(AnalyticsEvent.TripRatingDismissed, { method: 'done_without_score' });
      // Without tags, or at five stars, the event has no tags field at all.
      const tags = rating < PERFECT && selectedTags.length ? { tags: selectedTags } : {};
      track(AnalyticsEvent.TripRated, { score: rating, ...tags, rentalId: rental.id });
    });
    // True here means that this tap left the page, not that stars were given. With none, the
    // feedback still goes out, with a rating of null.
    if (!isRated) return;
    const ratingDescription = selectedTags.join(',');
    dispatch(submitFeedback({ rentalId: rental.id, rating: rating || null, ratingDescription }));
  };

  return (
    <HeadedPage
      title={strings('Summary.headerTitle')}
      onClose={close}
      footer={
        <ActionBar
          main={{ title: strings('Summary.done'), onPress: finish, testID: RentalSummaryTestID.doneButton }}
        />
      }
    >
      <ListItemRentals data={rental} isDetails isSummary>
        <Rating rating={rating} onRate={setRating} selectedTags={selectedTags} onToggleTag={toggleTag} />
      </ListItemRentals>
    </HeadedPage>
  );
}
