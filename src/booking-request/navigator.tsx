import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type PropsWithChildren, type RefObject, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Screen } from '#/components/layouts';
import { BackControl, CloseControl, HeaderTitle } from '#/components/legacy/header';
import { screenHeader } from '#/components/legacy/screen-header';
import { PageLight } from '#/components/operators-light';
import { ActivityIndicator, Text, useTheme } from '#/components/themed';
import { useBackButton } from '#/components/use-back-button';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import {
  type AppNavigation,
  AppStack,
  NavigationService,
  navigationRef,
  type RouteOf,
  useAppNavigation,
} from '#/foundation/navigation';
import type { Branch } from '#/foundation/records';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { VehicleCategoriesScreen } from './categories/screen';
import type { EditMode } from './draft';
import { bookingToInitial, routeParamsToInitial } from './opening';
import { useRequestBookingGetQuery } from './service';
import { BookingRequestProvider, useBookingRequest } from './state';
import { SelectStationDetailsScreen } from './stations/details-for-selection';
import { SelectStationModal } from './stations/selection';
import { MissingRequirementsScreen } from './summary/missing-requirements';
import { PriceDetailsScreen } from './summary/price-details';
import { BookingSummaryScreen } from './summary/screen';
import { BookingRequestTestID } from './test-ids';
import type { RequirementArgs } from './vehicle-service';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** A new booking, at a station if one is known, or a change of an old one. */
    BookingRequestNavigator:
      | { startStation?: Branch; edit?: { bookingId: number; mode: EditMode } }
      | undefined;
    VehicleCategoriesScreen: undefined;
    SelectStationModal: { mode: 'start' | 'end' };
    SelectStationDetailsScreen: { mode: 'start' | 'end'; branchId: number; isUnavailable?: boolean };
    MissingRequirementsScreen: { vehicleCategoryId: number; requestArgs?: RequirementArgs };
    BookingSummaryScreen: undefined;
    PriceDetailsScreen: undefined;
  }
}

const FLOW = { flow: 'new' } as const;
const FIRST_STEP = 'VehicleCategoriesScreen';
const { MissingRequirementsBackTapped, BookingStepViewed, BookingFlowAbandoned } = AnalyticsEvent;

function useBackReport() {
  const { track } = useAnalytics();
  return (step?: string) => {
    if (step === 'MissingRequirementsScreen') track(MissingRequirementsBackTapped, FLOW);
  };
}

/** How a rider books a vehicle at a station, or changes a booking. */
export function BookingRequestNavigator({ route }: { route: RouteOf<'BookingRequestNavigator'> }) {
  const { startStation, edit } = route.params ?? {};
  const reportBackTap = useBackReport();
  // The back button works also while a booking loads, or when it couldn't be loaded: the rider always gets out.
  useBackButton(() => {
    reportBackTap(navigationRef.getCurrentRoute()?.name);
    NavigationService.back();
  });
  return (
    <PageLight under="header">
      {edit ? <Change {...edit} /> : <Flow initial={routeParamsToInitial(startStation)} />}
    </PageLight>
  );
}

function Change({ bookingId, mode }: { bookingId: number; mode: EditMode }) {
  const { data: booking, isError } = useRequestBookingGetQuery(bookingId);
  const initial = useMemo(() => booking && bookingToInitial(booking, mode), [booking, mode]);
  const navigation = useAppNavigation();
  const { text } = useTheme().colors.contextual;
  if (initial) return <Flow initial={initial} />;
  return (
    <Screen safeEdges={['top', 'bottom', 'left', 'right']}>
      <BackControl
        color={text[950]}
        onPress={() => navigation.goBack()}
        style={styles.back}
        testID={BookingRequestTestID.backButton}
      />
      <View style={styles.centered}>
        {isError ? <Text>Failed to load booking</Text> : <ActivityIndicator size="large" />}
      </View>
    </Screen>
  );
}

function Flow({ initial }: { initial?: ReturnType<typeof routeParamsToInitial> }) {
  const lastScreen = useRef<string>(FIRST_STEP);
  return (
    <BookingRequestProvider initial={initial}>
      <BookingFlowAbandonedTracker lastScreenRef={lastScreen} />
      <Steps lastScreenRef={lastScreen} />
    </BookingRequestProvider>
  );
}

interface StepViewProps {
  step?: string;
  lastScreenRef: RefObject<string>;
}

/** Reports which step the rider sees, before the step itself reports anything. */
function StepView({ step = FIRST_STEP, lastScreenRef, children }: PropsWithChildren<StepViewProps>) {
  const { track } = useAnalytics();
  useLayoutEffect(() => {
    lastScreenRef.current = step;
    track(BookingStepViewed, { step, ...FLOW });
  }, [step, lastScreenRef]);
  return children;
}

/** Reports when a rider closes the flow without a booking. */
export function BookingFlowAbandonedTracker({ lastScreenRef }: { lastScreenRef: RefObject<string> }) {
  const { track } = useAnalytics();
  const { state, isFlowCompleted } = useBookingRequest();
  const mode = useRef<'create' | EditMode>('create');
  useEffect(() => {
    mode.current = state.editMode ?? 'create';
  }, [state.editMode]);
  useEffect(
    () => () => {
      if (isFlowCompleted()) return;
      track(BookingFlowAbandoned, {
        lastScreen: lastScreenRef.current,
        mode: mode.current,
        ...FLOW,
      });
    },
    [],
  );
  return null;
}

interface StepProps {
  navigation: AppNavigation;
  route: { params?: object };
}

/** The header of a step. From the first one, the way back leads out of the flow. */
const header =
  (reportBackTap: ReturnType<typeof useBackReport>) =>
  ({ navigation }: StepProps): NativeStackNavigationOptions => ({
    ...screenHeader({
      back: {
        onPress: () => {
          const { routes, index } = navigation.getState();
          reportBackTap(routes[index]?.name);
          navigation.goBack();
        },
        testID: BookingRequestTestID.backButton,
      },
    }),
    headerBackVisible: false,
  });

const titled = (title: TextKey, more?: NativeStackNavigationOptions) => ({
  title: strings(title),
  headerTitle: () => <HeaderTitle>{strings(title)}</HeaderTitle>,
  ...more,
});

const MODAL = { presentation: 'modal', animation: 'slide_from_bottom' } as const;

const Steps = ({ lastScreenRef }: Pick<StepViewProps, 'lastScreenRef'>) => (
  <AppStack.Navigator
    screenOptions={header(useBackReport()) as never}
    layout={({ state, children }) => (
      <StepView step={state.routes[state.index]?.name} lastScreenRef={lastScreenRef}>
        {children}
      </StepView>
    )}
  >
    <AppStack.Screen
      name="VehicleCategoriesScreen"
      component={VehicleCategoriesScreen}
      options={() => titled('BookingRequest.screenTitles.vehicleCategories')}
    />
    <AppStack.Screen
      name="SelectStationModal"
      component={SelectStationModal as never}
      options={({ route }) =>
        titled(
          (route.params as { mode?: string } | undefined)?.mode === 'start'
            ? 'BookingRequest.tripParameters.startStation'
            : 'BookingRequest.tripParameters.returnStation',
          MODAL,
        )
      }
    />
    <AppStack.Screen
      name="SelectStationDetailsScreen"
      component={SelectStationDetailsScreen as never}
      options={({ navigation }) =>
        titled('StationDetails.title', {
          ...MODAL,
          headerRight: () => <CloseControl onPress={() => navigation.goBack()} />,
        })
      }
    />
    <AppStack.Screen
      name="MissingRequirementsScreen"
      component={MissingRequirementsScreen as never}
      options={() => titled('BookingRequest.screenTitles.missingRequirements')}
    />
    <AppStack.Screen
      name="BookingSummaryScreen"
      component={BookingSummaryScreen}
      options={() => titled('BookingRequest.screenTitles.bookingSummary')}
    />
    <AppStack.Screen
      name="PriceDetailsScreen"
      component={PriceDetailsScreen}
      options={() => titled('BookingRequest.screenTitles.priceDetails')}
    />
  </AppStack.Navigator>
);

const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start' },
  centered: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
