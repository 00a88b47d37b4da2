/*
 * Lays out the drawer's content as one scrolling column: the profile button, the rider's status,
 * the membership card, the statistics, the menu entries, and the sign-out row with the app version
 * at the end. The parts read what they need themselves, so nothing is passed down to them. What is
 * kept here is tied to the drawer: accessibility follows whether it is open, and the credit cards
 * are requested once when it mounts.
 */
import { type DrawerContentComponentProps, useDrawerStatus } from '@react-navigation/drawer';
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { logoutUser } from '#/foundation/actions/auth';
import { getAppVersionLabel } from '#/foundation/device/app-version';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getCreditCards } from '#/payment/actions';
import { besideScreen, goInto } from '#/platform/accessibility';
import { DrawerNavigationItems } from './drawer-navigation-items';
import { MembershipCardNavigationCard } from './membership-card';
import { ProfileStatus } from './profile-status';
import { MenuRow } from './row';
import { reportTap } from './taps';
import { SideMenuTestID } from './test-ids';
import { ShowUserStats } from './user-stats';
import { ViewProfileButton } from './view-profile-button';

/** The side menu. It is there from the start of the app, open or not. */
export function Profile({ navigation }: Pick<DrawerContentComponentProps, 'navigation'>) {
  const dispatch = useAppDispatch();
  // Drives both the effect that goes into the panel and `besideScreen`, which is told when the
  // panel is closed. The two have to agree, as the panel stays mounted while closed.
  const isOpen = useDrawerStatus() === 'open';
  const { BACKGROUND, DANGER } = Colors.colors;
  // Points at the whole panel, the target of `goInto`.
  const place = useRef<View>(null);
  // Runs when the drawer changes between open and closed, not on other renders, so a redraw while
  // it is open doesn't send the rider back to its start.
  useEffect(() => {
    if (isOpen) goInto({ place });
  }, [isOpen]);
  // Tied to mounting and not to opening: opening the menu again doesn't request the cards again.
  useEffect(() => {
    dispatch(getCreditCards());
  }, [dispatch]);

  // The tap is reported and the drawer told to close before `logoutUser` goes out, so both happen
  // while the session still stands.
  const signOut = () => {
    reportTap('logout');
    navigation.closeDrawer();
    dispatch(logoutUser());
  };

  return (
    <SafeAreaView
      ref={place}
      role="navigation"
      aria-label={strings('Map.menu')}
      edges={['bottom']}
      {...besideScreen(!isOpen)}
      style={[styles.panel, { backgroundColor: BACKGROUND }]}
    >
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
        <ViewProfileButton />
        <ProfileStatus />
        <MembershipCardNavigationCard />
        <ShowUserStats />
        <DrawerNavigationItems />
        <View style={styles.end}>
          <MenuRow
            title={strings('Profile.logout')}
            icon="power"
            iconColor={DANGER}
            titleColor={DANGER}
            onPress={signOut}
            testID={SideMenuTestID.signOutButton}
          />
          <Text style={styles.version} testID={SideMenuTestID.versionText}>
            Version {getAppVersionLabel()}
          </Text>
        </View>
      </ScrollView>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  column: { paddingTop: 60, paddingBottom: 20, gap: 16 },
  end: { marginHorizontal: 30 },
  version: { fontSize: 10 },
});
