/*
 * Runs the booking request flow as two nested stacks that share one draft. The inner stack holds
 * the choice of station and dates and the choice of a return station; the outer one goes on to
 * payer, vehicle category and summary. The start station travels from the flow's own route through
 * initialParams down to the first screen. Each stack has its own useSteps, which reports viewed
 * steps and the step at which the rider closes the flow.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useEffect, useRef } from 'react';
import { HeaderTitle } from '#/components/legacy/header';
import { PageLight } from '#/components/operators-light';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { AppStack, type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { stepHeader } from '../booking-dialog/header';
import { BookingTypeSelectionScreen } from './booking-type';
import { BookingRequestProvider } from './draft';
import { EndStationSelectionScreen } from './return-stations';
import { type Station, StationAndDateSelectionScreen } from './station-and-dates';
import { BookingSummaryScreen } from './summary';
import { VehicleCategorySelectionScreen } from './vehicle-category';

declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingRequestNavigatorLegacy: { startStation: Station };
    StationAndDateSelectionNavigator: { startStation: Station } | undefined;
    BookingTypeSelectionScreen: undefined;
    VehicleCategorySelectionScreen: undefined;
  }
}

const flow = 'legacy';
const FIRST_STEP = 'StationAndDateSelectionScreen';
const FIRST_STACK = 'StationAndDateSelectionNavigator';

interface StackState {
  index: number;
  routes: { name: string }[];
}

/** Both stacks report their own steps, and the last one when the rider gives up. */
function useSteps() {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  // A ref, because remembering the step needs no render, and close reads the value current at the
  // press. It begins with the first step, which is also what the outer stack reports if closed
  // before any other.
  const last = useRef(FIRST_STEP);
  return {
    listeners: {
      state({ data }: { data: unknown }) {
        const { index, routes } = (data as { state: StackState }).state;
        const step = routes[index]?.name;
        // The outer stack sees the inner one as a single route, whose steps the inner listener
        // reports, so that name is skipped here. State events that leave the step unchanged are
        // skipped too. Moving on to BookingTypeSelectionScreen, for example, reports it once, even
        // if later events repeat it.
        if (!step || step === FIRST_STACK || step === last.current) return;
        last.current = step;
        track(AnalyticsEvent.BookingStepViewed, { step, flow });
      },
    },
    // Used by the cross in the header, not by the back button, so going back one step doesn't
    // count as giving up.
    close() {
      track(AnalyticsEvent.BookingFlowAbandoned, {
        lastScreen: last.current,
        mode: 'create',
        flow,
      });
      navigation.goBack();
    },
  };
}

function header(title: TextKey, controls: { back?(): void; close?(): void }): NativeStackNavigationOptions {
  const { back, close } = controls;
  // stepHeader is given an empty back function when there is none, and headerLeft then removes the
  // button. That override must come after the spread of stepHeader to take effect. The native back
  // button is hidden, so it doesn't appear beside the one from stepHeader.
  return {
    ...stepHeader({ title: <HeaderTitle>{strings(title)}</HeaderTitle>, back: back ?? (() => {}), close }),
    ...(!back && { headerLeft: () => null }),
    headerBackVisible: false,
    gestureEnabled: true,
  };
}

/**
 * The flow in which a rider asks the operator for a vehicle where nothing on offer suits: step by step, in one
 * draft.
 */
export function BookingRequestNavigator({ route }: { route: RouteOf<'BookingRequestNavigatorLegacy'> }) {
  const { listeners, close } = useSteps();
  // Gives options as a function, because back needs the navigation of the screen concerned. Back
  // leaves one step, while close leaves the flow.
  const step = (title: TextKey) => (props: { navigation: { goBack(): void } }) =>
    header(title, { back: () => props.navigation.goBack(), close });
  // The provider stands outside the navigator, so the screens of both stacks write to the same
  // draft, and it is gone once the flow unmounts.
  return (
    <PageLight under="header">
      <BookingRequestProvider>
        <AppStack.Navigator screenListeners={listeners}>
          <AppStack.Screen
            name={FIRST_STACK}
            component={StationAndDateSelectionNavigator as never}
            initialParams={{ startStation: route.params.startStation }}
            options={{ headerShown: false }}
          />
          <AppStack.Screen
            name="BookingTypeSelectionScreen"
            component={BookingTypeSelectionScreen}
            options={step('Bookings.bookingType.title')}
          />
          <AppStack.Screen
            name="VehicleCategorySelectionScreen"
            component={VehicleCategorySelectionScreen}
            options={step('Bookings.selectVehicle')}
          />
          <AppStack.Screen
            name="BookingSummaryScreen"
            component={BookingSummaryScreen}
            options={step('Bookings.summary.title')}
          />
        </AppStack.Navigator>
      </BookingRequestProvider>
    </PageLight>
  );
}

function StationAndDateSelectionNavigator({ route }: { route: { params: { startStation: Station } } }) {
  const { track } = useAnalytics();
  const { listeners, close } = useSteps();
  // The listener skips the first step, since its ref already starts there, so the step is reported
  // here. The empty dependency list makes it once per mount, not again on return from a later
  // step.
  useEffect(() => {
    track(AnalyticsEvent.BookingStepViewed, { step: FIRST_STEP, flow });
  }, []);
  // The outer stack hides its header for this route, so the headers set here are the ones shown.
  // The first step has a cross but no back button, and the return station screen has back but no
  // cross.
  return (
    <AppStack.Navigator screenListeners={listeners}>
      <AppStack.Screen
        name={FIRST_STEP}
        component={StationAndDateSelectionScreen as never}
        initialParams={{ startStation: route.params.startStation }}
        options={header('BookingRequest.navigatorTitle', { close })}
      />
      <AppStack.Screen
        name="EndStationSelectionScreen"
        component={EndStationSelectionScreen as never}
        options={({ navigation }) =>
          header('Booking.returnStationSelectionScreen.title', { back: () => navigation.goBack() })
        }
      />
    </AppStack.Navigator>
  );
}
