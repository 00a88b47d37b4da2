/*
 * Renders one button that has two roles. While the store says the rider can switch to on-demand, a
 * press sets the app mode to free floating; otherwise it records the event and opens the drawer,
 * possibly after a tutorial. Both presses go through the authorized-action runner, and the way to
 * the drawer passes it twice: once at the button and once inside the hook.
 */
import { DrawerActions } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { selectTutorialSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { navigateToCustomTutorial } from '#/backend/tutorials';
import { Dot } from '#/components/themed';
import { IconButton } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { FREE_FLOATING } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { selectHasUpcomingBooking } from '#/rental/sheet-selectors';
import { selectCanSwitchToOnDemand, useSetAppMode } from '../app-mode';
import { MAP_CONTROL_ICON_COLOR } from '../controls/look';
import { useAuthorizedAction } from '../sheets';
import { MapTestID } from '../test-ids';

/** Leads to the side menu, by way of the operator's tutorial for it where one is due. */
export function useMapMenu() {
  const navigation = useAppNavigation();
  const tutorials = useAppSelector(selectTutorialsList);
  const { mandatory } = useAppSelector(selectTutorialSettings);
  const run = useAuthorizedAction();
  // The action isn't "toggle": a second tap in a hurry would close the menu again.
  const openDrawer = () => navigation.dispatch(DrawerActions.openDrawer());

  return {
    openMenu: () =>
      run(async () => {
        // Resolves to whether a tutorial took over. Only when none did is the drawer opened from
        // here; otherwise that is left to the callback handed over as the last argument.
        const isTutorialOpen = await navigateToCustomTutorial(
          tutorials,
          'MENU',
          mandatory,
          navigation,
          false,
          openDrawer,
        );
        if (!isTutorialOpen) openDrawer();
      }),
  };
}

/**
 * Without "as const" the size would widen to string and no longer be checked as the literal
 * 'large'.
 */
const look = { size: 'large', iconColor: MAP_CONTROL_ICON_COLOR } as const;

/** Opens the menu. From the stations of an operator with both kinds it first leads back to the vehicles. */
export function MenuButton() {
  const { openMenu } = useMapMenu();
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  const setAppMode = useSetAppMode();
  const isWayBack = useAppSelector(selectCanSwitchToOnDemand);
  const indicatorShown = useAppSelector(selectHasUpcomingBooking);

  // All hooks stand above this return, so their order stays the same when the button changes its
  // role between two renders.
  if (isWayBack) {
    return (
      <View style={isRtlSet() && styles.turned}>
        <IconButton
          {...look}
          icon="ArrowLeftSLine"
          accessibilityLabel={strings('Map.switchToOnDemand')}
          onPress={() => run(() => void setAppMode(FREE_FLOATING))}
          testID={MapTestID.switchToOnDemandButton}
        />
      </View>
    );
  }
  const press = () => {
    // Recorded before the menu is asked for, so the event counts even when a tutorial comes up
    // instead of the drawer. It carries whether the dot was showing.
    track(AnalyticsEvent.MapMenuOpened, { indicatorShown });
    openMenu();
  };
  return (
    <View>
      <IconButton
        {...look}
        icon="MenuLine"
        accessibilityLabel={strings('Map.menu')}
        onPress={() => run(press)}
        testID={MapTestID.menuButton}
      />
      {indicatorShown && <Dot pulsing />}
    </View>
  );
}

/**
 * Mirrors the arrow sideways, so that "back" points right in right-to-left layouts.
 */
const styles = StyleSheet.create({ turned: { transform: [{ scaleX: -1 }] } });
