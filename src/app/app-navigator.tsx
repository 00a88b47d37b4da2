import {
  createDrawerNavigator,
  type DrawerContentComponentProps,
  useDrawerStatus,
} from '@react-navigation/drawer';
import { NavigationContainer } from '@react-navigation/native';
import { type PropsWithChildren, useDeferredValue, useEffect } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { Alone } from '#/components/alone';
import { FailureState } from '#/design';
import { navigationRef } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useCleanlinessRatingSync } from '#/map/sheets/cleanliness-rating-sync';
import { useRentalsSync } from '#/map/sheets/rentals-sync';
import { besideScreen, followWithFocus } from '#/platform/accessibility';
import { subscribeBackButton } from '#/platform/back-button';
import { Profile } from '#/profile/menu';
import { SignedIn } from './signed-in';
import { SignedOut } from './signed-out';
import { SplashScreen } from './splash';
import { useExperimentForegroundRefetch } from './tracking/experiments';
import { useAppOpenTracking } from './tracking/opens';
import { useScreenViewTracking } from './tracking/screen-views';
import { useStart } from './use-start';

/** Goes back to the screen before. Phones do this by themselves as well; browsers don't. */
const goBack = () => {
  const canGoBack = navigationRef.isReady() && navigationRef.canGoBack();
  if (canGoBack) navigationRef.goBack();
  return canGoBack;
};

const Drawer = createDrawerNavigator();

function Menu(props: DrawerContentComponentProps) {
  // The menu is drawn after the map: nobody opens it before that is there.
  const isDue = useDeferredValue(true, false);
  return (
    isDue && (
      <Alone instead={(tryAgain) => <FailureState onRetry={tryAgain} style={{ flex: 1 }} />}>
        <Profile {...props} />
      </Alone>
    )
  );
}

/** The screens can't be reached while the menu has moved them aside. */
const Screens = ({ children }: PropsWithChildren) => (
  <View {...besideScreen(useDrawerStatus() === 'open')} style={{ flex: 1 }}>
    {children}
  </View>
);

export function AppNavigator() {
  const isLoaded = useAppSelector(({ auth }) => auth.appLoaded);
  const isAuthorized = useAppSelector(({ auth }) => auth.isAuthorized);
  const { width } = useWindowDimensions();
  useStart();
  useExperimentForegroundRefetch();
  useAppOpenTracking();
  useRentalsSync();
  useCleanlinessRatingSync();
  useEffect(() => subscribeBackButton(goBack), []);
  const trackScreen = useScreenViewTracking(navigationRef);
  const onStateChange = () => {
    trackScreen();
    followWithFocus();
  };

  return (
    <NavigationContainer ref={navigationRef} onStateChange={onStateChange} documentTitle={{ enabled: false }}>
      {isLoaded ? (
        <Drawer.Navigator
          drawerContent={(props) => <Menu {...props} />}
          screenLayout={({ children }) => <Screens>{children}</Screens>}
          screenOptions={{
            drawerType: 'slide',
            overlayColor: 'transparent',
            overlayAccessibilityLabel: strings('PointsOfInterest.close'),
            drawerStyle: { width: width * 0.8 },
            // The menu comes from the side where riders begin to read, and where the map has its button.
            drawerPosition: isRtlSet() ? 'right' : 'left',
            headerShown: false,
            swipeEnabled: false,
          }}
        >
          {isAuthorized ? (
            <Drawer.Screen name="SignedIn" component={SignedIn} />
          ) : (
            <Drawer.Screen name="SignedOut" component={SignedOut} />
          )}
        </Drawer.Navigator>
      ) : (
        <SplashScreen />
      )}
    </NavigationContainer>
  );
}
