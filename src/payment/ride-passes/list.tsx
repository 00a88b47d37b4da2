/*
 * Offers the passes on sale, as a list, as a retry button after a failed fetch, or as a notice
 * that there are none. The passes and the flags of their fetch come from useRidePasses, and
 * PassList splits them by isUsable before handing them to the rows. Separately, usePurchaseReturn
 * watches the route, and its isThanked lays the thanks dialog over whichever of the three is
 * drawn.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Retry, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { getCreditCards } from '../actions';
import type { RidePass } from '../products/packages';
import { isUsable } from './pass';
import { RidePassItem } from './row';
import { SuccessBottomModal } from './success-modal';
import { RidePassesTestID } from './test-ids';
import { usePurchaseReturn } from './use-purchase-return';
import { useRidePasses } from './use-ride-passes';

/** The passes on sale nearby. Those that the rider can use come first. */
export function RidePasses({ route }: { route: RouteOf<'RidePasses'> }) {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { ridePasses, fetchingRidePasses, hasFailed, getRidePasses } = useRidePasses();
  const { isThanked, closeThanks } = usePurchaseReturn(route, getRidePasses);

  useBackButton(() => navigation.goBack());
  // Runs once, when the screen is mounted. A screen opened with success in its params isn't
  // counted as a view of the list. The cards are asked for in either case, because the plan screen
  // chooses its button by the first card in the store.
  useEffect(() => {
    if (!route.params?.success) track(AnalyticsEvent.ProductListViewed, { listSurface: 'pass' });
    dispatch(getCreditCards());
  }, []);

  // A running fetch doesn't count as empty, so the first load shows the list with its spinner and
  // neither of the notices. Once there are passes, hasFailed has no effect here: a refresh that
  // fails leaves the list standing.
  const isEmpty = !ridePasses.length && !fetchingRidePasses;
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={RidePassesTestID.screen}>
      {isEmpty && hasFailed ? (
        <View style={styles.none}>
          <Retry onPress={getRidePasses} />
        </View>
      ) : isEmpty ? (
        <NoPasses />
      ) : (
        <PassList ridePasses={ridePasses} isLoading={fetchingRidePasses && !ridePasses.length} />
      )}
      {isThanked && (
        <SuccessBottomModal
          description={strings('RidePasses.ridePassPlan.successModalDescription')}
          onCloseModal={closeThanks}
        />
      )}
    </ScreenSafeArea>
  );
}

/**
 * Drawn when the list is empty, no fetch is running and none has failed. Unlike the failed case it
 * has no retry button, only the advice in its texts.
 */
const NoPasses = () => (
  <View style={styles.none}>
    <Icon name="ride-pass" size={58} color={ink()} />
    <Text accessibilityRole="header" style={[styles.noneTitle, { color: ink() }]}>
      {strings('RidePasses.emptyListTitle')}
    </Text>
    <Text style={[styles.text, { color: ink() }]}>{strings('RidePasses.emptyListDescription')}</Text>
    <Text style={[styles.text, { color: ink() }]}>{strings('RidePasses.pleaseTryLater')}</Text>
  </View>
);

function PassList({ ridePasses, isLoading }: { ridePasses: RidePass[]; isLoading: boolean }) {
  // The two filters are exact opposites, so a pass lands in one group and keeps its order there. A
  // used up pass counts among the others although its isActive is true. Given one not held, one
  // usable and one used up, the list shows the usable one, the second heading, then the other two.
  // With no usable pass the first heading changes its words and the second is dropped.
  const usable = ridePasses.filter(isUsable);
  const others = ridePasses.filter((pass) => !isUsable(pass));
  return (
    <ScrollView contentContainerStyle={styles.list}>
      <View style={styles.head}>
        <Icon name="ride-pass" size={44} color={ink()} />
        <Text style={[styles.text, { color: ink() }]}>{strings('RidePasses.description')}</Text>
      </View>
      <Heading text={usable.length ? 'RidePasses.activePasses' : 'RidePasses.choosePass'} />
      {isLoading && <Spinner />}
      {usable.map((pass) => (
        <RidePassItem key={pass.code} ridePass={pass} />
      ))}
      {usable.length > 0 && others.length > 0 && <Heading text="RidePasses.others" />}
      {others.map((pass) => (
        <RidePassItem key={pass.code} ridePass={pass} />
      ))}
    </ScrollView>
  );
}

const Heading = ({ text }: { text: TextKey }) => (
  <Text accessibilityRole="header" style={[styles.heading, { color: ink() }]}>
    {strings(text)}
  </Text>
);

/**
 * With the swipe gesture off, the close button here and the back button handled in the screen are
 * the ways out, and both go back one step.
 */
export const ridePassesNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'RidePasses.listTitle',
    close: { onPress: () => navigation.goBack(), testID: RidePassesTestID.closeButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  list: { paddingHorizontal: 25, paddingBottom: 32, gap: 16 },
  head: { alignItems: 'center', gap: 12, marginTop: 8 },
  text: { fontSize: 15, lineHeight: 21, textAlign: 'center' },
  heading: { fontSize: 18, fontWeight: '700', marginTop: 12 },
  none: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 25 },
  noneTitle: { fontSize: 18, fontWeight: '700', textAlign: 'center', marginTop: 8 },
});
