/*
 * Lists the requirements a rider hasn't met yet for one vehicle category and leads to the screens
 * where they can be settled. Each open requirement becomes a card whose title and target come from
 * the onboarding cards. When the rider returns, the requirements are asked for again, and once
 * none is left open the screen moves on to the vehicle categories. The category and the query's
 * arguments arrive as route parameters.
 */
import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { skipToken } from '@reduxjs/toolkit/query';
import { useCallback, useEffect, useRef } from 'react';
import { FlatList, View } from 'react-native';
import { Screen } from '#/components/layouts';
import { Button, Icon, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { RentalRequirement } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { buildRequirementCards } from '#/onboarding/requirements/cards';
import { isLicenseRejectedSelector } from '#/onboarding/verification/licence';
import { useRequestVehicleCategoryRequirementsQuery } from '../vehicle-service';

/**
 * Turns a requirement into what a card shows and does, apart from any layout.
 */
export function useMissingRequirement(item: RentalRequirement) {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  // The builder takes a list, so a single item goes in and the first card is taken out. There may
  // be no card, hence the fallbacks below. Comparing with true makes an unknown licence state
  // count as not rejected.
  const [card] = buildRequirementCards([item], useAppSelector(isLicenseRejectedSelector) === true);
  const screen = card?.screen;
  return {
    title: card?.title ?? item.message,
    canResolve: Boolean(screen),
    // Does nothing without a target screen, so it can be called without looking at canResolve
    // first.
    onResolve() {
      if (!screen) return;
      track(AnalyticsEvent.MissingRequirementResolveTapped, {
        requirement: item.rentalRequirement,
        flow: 'new',
      });
      navigation.navigate(screen);
    },
  };
}

/**
 * The button is left out if no screen can settle the requirement; the card then only informs.
 */
export function MissingRequirementItem({ item }: { item: RentalRequirement }) {
  const styles = useThemedStyles(stylesFn);
  const { title, canResolve, onResolve } = useMissingRequirement(item);
  return (
    <View style={styles.card}>
      <View style={styles.facts}>
        <Icon name="info" />
        <View style={styles.words}>
          <Text style={styles.bold}>{title}</Text>
          {item.message ? (
            <Text size={4} color="text.600">
              {item.message}
            </Text>
          ) : null}
        </View>
      </View>
      {canResolve ? (
        <Button fullWidth onPress={onResolve}>
          {strings('BookingRequest.resolve')}
        </Button>
      ) : null}
    </View>
  );
}

/** What the rider still has to do before the operator lends this kind of vehicle. */
export function MissingRequirementsScreen({ route }: { route: RouteOf<'MissingRequirementsScreen'> }) {
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const { vehicleCategoryId, requestArgs } = route.params;
  // Without arguments the query is skipped: data stays undefined, the list stays empty and the
  // screen doesn't move on.
  const { data, isFetching, refetch } = useRequestVehicleCategoryRequirementsQuery(requestArgs ?? skipToken);
  // A category that the answer doesn't name counts as having nothing missing.
  const missing = (data?.[vehicleCategoryId] ?? []).filter(({ fulfilled }) => !fulfilled);

  // Tells a return from the first visit. It is a ref because changing it must not render again.
  const isBack = useRef(false);
  useFocusEffect(
    useCallback(() => {
      // The first focus only sets the flag, as the query has just been started by mounting. Later
      // ones ask again, since the rider may have settled something meanwhile. The check for
      // arguments matters because a skipped query can't be refetched.
      if (isBack.current && requestArgs) void refetch();
      isBack.current = true;
    }, [requestArgs, refetch]),
  );

  // An empty list alone proves nothing: it is also empty before the first answer. So data must be
  // there, and no request may be running that could still change it.
  const isDone = Boolean(data) && !isFetching && !missing.length;
  // An answer can arrive while another screen lies on top. Waiting for focus keeps the rider from
  // being pulled away from it; on return the effect runs again.
  useEffect(() => {
    if (isDone && isFocused) navigation.navigate('VehicleCategoriesScreen');
  }, [isDone, isFocused, navigation]);

  // The line with the count goes away along with the last open item; one item has its own wording.
  // The list is keyed by requirement, so each may occur once per category.
  return (
    <Screen padded={false}>
      {missing.length ? (
        <View style={styles.count}>
          <Text color="text.600">
            {missing.length > 1
              ? strings('BookingRequest.itemsRequireYourAttention', { number: missing.length })
              : strings('BookingRequest.itemRequireYourAttention')}
          </Text>
        </View>
      ) : null}
      <FlatList
        data={missing}
        keyExtractor={({ rentalRequirement }) => rentalRequirement}
        renderItem={({ item }) => <MissingRequirementItem item={item} />}
        contentContainerStyle={styles.list}
        showsVerticalScrollIndicator={false}
      />
    </Screen>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => {
  const { background } = colors.contextual;
  return {
    count: {
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderBottomWidth: 1,
      borderBottomColor: background[200],
      backgroundColor: background[50],
    },
    list: { gap: spacing.sm, padding: spacing.md },
    card: {
      gap: spacing.md,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: background[200],
      borderRadius: borderRadius.xs,
    },
    facts: { flexDirection: 'row', gap: spacing.sm },
    words: { flex: 1 },
    bold: { fontWeight: '700' },
  };
});
