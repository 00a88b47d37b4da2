/*
 * Draws the operator's part of the side menu: the built-in entries mixed with dividers, then
 * custom links, then link collections. What is shown and in which order is settled by menuEntries;
 * here a row is told from a divider only by its onPress. The tutorial is looked up separately and
 * passed in, because its entry opens with the operator's slides.
 */
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { selectAllSettings, selectTutorialsList } from '#/backend/auth/selectors';
import type { MenuElement } from '#/backend/settings/default-settings';
import { Dot } from '#/components/themed';
import { Colors } from '#/design/theming/legacy-palette';
import { TUTORIAL_TYPES } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { selectHasUpcomingBooking } from '#/rental/sheet-selectors';
import { listOf } from './elements';
import { type MenuEntry, menuEntries } from './entries';
import { CustomLinks, LinkCollections } from './links';
import { MenuRow } from './row';
import { reportTap } from './taps';
import { sideMenuItemTestID } from './test-ids';

/** Everything that the operator offers in the menu: screens, ways to its support, links. */
export function DrawerNavigationItems() {
  const settings = useAppSelector(selectAllSettings);
  const tutorial = useMenuTutorial();
  const entries = useMemo(() => menuEntries(settings, tutorial), [settings, tutorial]);
  return (
    <View style={styles.items}>
      {entries.map((entry, position) =>
        'onPress' in entry ? (
          <Entry key={entry.element} entry={entry} />
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: dividers have nothing else of their own
          <Divider key={position} divider={entry} />
        ),
      )}
      <CustomLinks />
      <LinkCollections />
    </View>
  );
}

/** The tutorial of the side menu. It stays when the list of tutorials is lost to a failed answer. */
function useMenuTutorial() {
  // Both the list and a tutorial's triggers may be missing, hence listOf twice. The first match
  // wins.
  const current = listOf(useAppSelector(selectTutorialsList)).find(({ trigger }) =>
    listOf(trigger).includes(TUTORIAL_TYPES.MENU_LINK),
  );
  const [kept, keep] = useState(current);
  // Replaces the kept tutorial only by another one, never by undefined. One that the operator
  // withdraws therefore stays until the menu is mounted anew.
  useEffect(() => {
    if (current) keep(current);
  }, [current]);
  return kept;
}

const Entry = ({ entry: { element, titleKey, iconName, iconColor, onPress } }: { entry: MenuEntry }) => (
  <MenuRow
    title={strings(titleKey)}
    icon={iconName}
    iconColor={iconColor}
    onPress={() => {
      // Reports use underscores: 'settings-phone' is sent as 'settings_phone'.
      reportTap(element.replaceAll('-', '_'));
      onPress();
    }}
    testID={sideMenuItemTestID(element)}
  >
    {element === 'bookings' && <UpcomingBookingDot />}
  </MenuRow>
);

function UpcomingBookingDot() {
  const hasUpcomingBooking = useAppSelector(selectHasUpcomingBooking);
  // A width of 320 gives 0.8 * 320 - 80 = 176. From 388 on the result would exceed 230, and the
  // cap holds.
  const { width } = useWindowDimensions();
  // The dot stands at the end of the row, also where the menu is narrow.
  const start = Math.min(230, 0.8 * width - 80);
  return hasUpcomingBooking && <Dot pulsing style={[styles.dot, { start }]} />;
}

/**
 * The height is the size of the gap for a space, but the thickness of the stroke for a line. A
 * height of 0 is kept, since only a missing one gets the default.
 */
function Divider({ divider: { element, height, color = Colors.colors.BLACK } }: { divider: MenuElement }) {
  if (element === 'divider-space') return <View style={{ height: height ?? 30 }} />;
  return <View style={{ borderBottomWidth: height ?? 1, borderBottomColor: color }} />;
}

const styles = StyleSheet.create({
  items: { marginTop: 10, marginHorizontal: 30 },
  dot: { width: 12, height: 12, top: 6 },
});
