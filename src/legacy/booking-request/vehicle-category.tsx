/*
 * Lists the vehicle categories on offer for the draft's station and period, and stores the one
 * that the rider picks. Three queries feed the list: the category descriptions, the offers, and
 * the requirements, which wait for the offers because they ask about those categories. `useItems`
 * joins the answers by category id. Picking an item with unmet requirements opens the status
 * screen, while any other pick is saved to the request and leads to the summary.
 */
import { useFocusEffect } from '@react-navigation/native';
import { skipToken } from '@reduxjs/toolkit/query';
import { useCallback, useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useRequestBookableCategoriesQuery } from '#/booking-request/service';
import {
  useRequestVehicleCategoriesQuery,
  useRequestVehicleCategoryRequirementsQuery,
} from '#/booking-request/vehicle-service';
import { FailedScreen, Screen } from '#/components/layouts';
import { Button, Text, useThemedStyles } from '#/components/themed';
import { Picture } from '#/design';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { RentalRequirement, VehicleCategory } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { type Offer, VehicleTypePricing } from '../booking-dialog/vehicle-category-card';
import { Card } from './card';
import { useBookingRequest } from './draft';
import { Waiting } from './waiting';

interface Item {
  id: number;
  name: string;
  image?: string;
  offer: Offer;
  /** What the rider still has to do for this kind of vehicle. */
  missing: RentalRequirement[];
}

/**
 * The app's own name and image come first. `??` falls back on null or undefined, so an empty
 * string would be kept.
 */
const describe = ({ id, name, appProperties, sharedProperties }: VehicleCategory) => ({
  id,
  name: appProperties?.name ?? name,
  image: appProperties?.image ?? sharedProperties?.imageUrl,
});

/**
 * Either flag alone is enough to make a requirement unmet. With neither flag set, both strict
 * comparisons fail and it counts as met.
 */
const isUnmet = ({ fulfilled, notFulfilled }: RentalRequirement) =>
  notFulfilled === true || fulfilled === false;

/**
 * The kinds of vehicles that the station can have ready in the period, and what the rider still has to do for
 * each.
 */
function useItems() {
  const { branchId, startTime, endTime, userGroupCode } = useBookingRequest().draft;
  const isKnown = branchId && startTime && endTime;
  const described = useRequestVehicleCategoriesQuery();
  const bookable = useRequestBookableCategoriesQuery(isKnown ? { branchId, startTime, endTime } : skipToken);
  // `currentData` is undefined while new arguments load, whereas `data` would still hold the
  // offers for the previous station or period.
  const offers = (bookable.currentData ?? []) as Offer[];
  // With no offers there is nothing to ask about, so the query is skipped. A skipped query is
  // neither fetching nor failed, and an empty list can therefore still be shown.
  const requirements = useRequestVehicleCategoryRequirementsQuery(
    isKnown && offers.length
      ? {
          branchId,
          bookingStartTime: startTime,
          bookingEndTime: endTime,
          vehicleCategoryIds: offers.map(({ categoryId }) => categoryId),
          ...(userGroupCode && { userGroupCode }),
        }
      : skipToken,
  );

  // The rider may have done what was missing, and come back.
  const { refetch, isUninitialized } = requirements;
  const wasLeft = useRef(false);
  // `useFocusEffect` runs again whenever its callback changes, so without `useCallback` it would
  // run after each render.
  useFocusEffect(
    useCallback(() => {
      if (wasLeft.current && !isUninitialized) refetch();
      return () => {
        wasLeft.current = true;
      };
    }, [refetch, isUninitialized]),
  );

  // `isFetching` is also true during a refetch, so the screen goes back to the spinner while
  // requirements are read again.
  const all = [described, bookable, requirements];
  return {
    isLoading: all.some(({ isFetching }) => isFetching),
    isError: all.some(({ isError }) => isError),
    // RTK Query throws when a query that was not started is refetched, so skipped ones are passed
    // over.
    reload: () => {
      for (const one of all) if (!one.isUninitialized) one.refetch();
    },
    items: offers.flatMap((offer): Item[] => {
      // An offer whose category has no description would have no name to show; the empty array
      // makes `flatMap` drop it.
      const category = described.data?.find(({ id }) => id === offer.categoryId);
      if (!category) return [];
      // The answer is keyed by category id, and a category without an entry counts as having
      // nothing missing.
      const missing = requirements.data?.[category.id]?.filter(isUnmet) ?? [];
      return [{ ...describe(category), offer, missing }];
    }),
  };
}

/** The third step: which kind of vehicle. */
export function VehicleCategorySelectionScreen() {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { setVehicleCategoryId, patchExtras } = useBookingRequest();
  const { items, isLoading, isError, reload } = useItems();

  // Stays 0 until all the answers are in, so a partial or empty list is not reported.
  const count = isLoading || isError ? 0 : items.length;
  const isReported = useRef(false);
  useEffect(() => {
    if (!count || isReported.current) return;
    // Limits the event to one per mounted screen, even if a reload changes the count.
    isReported.current = true;
    track(AnalyticsEvent.AvailableVehiclesShown, { count, flow: 'legacy' });
  }, [count]);

  // Tested before the error, so a retry under way shows the spinner.
  if (isLoading) return <Waiting />;
  if (isError) return <FailedScreen onRetry={reload} />;

  const pick = ({ id, name, image, missing }: Item) => {
    // Returns before anything is stored, so a category with unmet requirements does not get into
    // the draft.
    if (missing.length) return navigation.navigate('Status', { requirements: missing });
    setVehicleCategoryId(id);
    // The summary takes the name and picture from these extras, so they are saved before
    // navigating there.
    patchExtras({ vehicleCategory: { name, imageUrl: image } });
    track(AnalyticsEvent.VehicleSelected, {
      vehicleCategoryId: id,
      vehicleCategoryName: name,
      flow: 'legacy',
    });
    navigation.navigate('BookingSummaryScreen');
  };
  return (
    <Screen padded={false}>
      <ScrollView contentContainerStyle={styles.list} showsVerticalScrollIndicator={false}>
        {items.map((item) => (
          <VehicleCategoryCard key={item.id} item={item} onPick={() => pick(item)} />
        ))}
      </ScrollView>
    </Screen>
  );
}

/**
 * The button's label depends on the same `missing` list as `pick`, so it matches where the press
 * leads.
 */
function VehicleCategoryCard({ item, onPick }: { item: Item; onPick(): void }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <Card>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text type="heading" size={5}>
            {item.name}
          </Text>
          <VehicleTypePricing category={item.offer} textColor={styles.words.color} />
        </View>
        {item.image ? <Picture source={item.image} contentFit="contain" style={styles.image} /> : null}
      </View>
      <Button
        variant="outlined"
        size="small"
        color="default"
        endIcon={isRtlSet() ? 'left-arrow' : 'right-arrow'}
        onPress={onPick}
      >
        {strings(item.missing.length ? 'Status.requirements' : 'Bookings.selectBookingButtonTitle')}
      </Button>
    </Card>
  );
}

/**
 * Texts and picture share the row two to one; without a picture the texts fill it.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing } }) => ({
  words: { color: contextual.text[950] },
  list: { gap: spacing.md, padding: spacing.md },
  row: { flexDirection: 'row', gap: spacing.sm },
  texts: { flex: 2, gap: spacing.xs },
  image: { flex: 1, aspectRatio: 16 / 9, marginTop: spacing.xs },
}));
