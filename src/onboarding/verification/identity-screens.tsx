/*
 * Leads from a start screen, by way of the camera permission, to the provider's screens and back.
 * `IdentityCheck` asks the backend for a workflow, hands it to the provider and marks the check as
 * processing if it was completed. That status locks the start button and, when the navigator
 * closes during a sign-up, lets the rider go on. The status therefore has to be stored before the
 * screens close.
 */
import { useEffect } from 'react';
import { initializeVerificationApi } from '#/backend/endpoints';
import { checkCameraPermission, redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { VERIFF_STATE } from '#/foundation/constants';
import { AppStack, useAppNavigation } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { identityChecks } from '#/platform/identity-checks';
import { explainBrokenOff } from './broken-off';
import { selectVerificationStatus, updateVerificationStatus } from './identity';
import { Progress } from './progress';
import { StartScreen, verificationHeader } from './start-screen';

/**
 * Both routes may be opened without parameters, which counts as not being on the way from the
 * sign-up.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    IdVerificationNavigator: { onboarding?: boolean } | undefined;
    VerificationScreen: { onboarding?: boolean } | undefined;
  }
}

interface IdentityProps {
  /** `onboarding`: the rider is on the way from the sign-up to the first ride. */
  route: { params?: { onboarding?: boolean } };
}

const STEP = 'verification_id';

/**
 * The check of the rider's identity: photos of the rider and of an ID card or a passport, taken in the screens of
 * a provider.
 */
export function IdVerificationNavigator({ route }: IdentityProps) {
  // A missing value becomes false, and both screens get the result as their initial parameters.
  const params = { onboarding: Boolean(route.params?.onboarding) };
  const dispatch = useAppDispatch();
  // A new rider who leaves the finished check goes on with the sign-up.
  useEffect(
    () => () => {
      // Read at the moment of leaving, because the status changes while the navigator is open.
      const state = getState();
      const isSubmitted = selectVerificationStatus(state) === VERIFF_STATE.PROCESSING;
      // A sign-out can close the screens too. `isAuthorized` keeps that from being taken for the
      // next step of the sign-up.
      if (params.onboarding && isSubmitted && state.auth.isAuthorized) dispatch(redirection());
    },
    [params.onboarding, dispatch],
  );
  return (
    <AppStack.Navigator screenOptions={verificationHeader('idVerification.startScreen.headerTitle')}>
      <AppStack.Screen name="VerificationStartScreen" component={IdentityStart} initialParams={params} />
      <AppStack.Screen name="VerificationScreen" component={IdentityCheck} initialParams={params} />
    </AppStack.Navigator>
  );
}

function IdentityStart({ route }: IdentityProps) {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  // While a check is being processed, the button is disabled and the text says why, so no second
  // one is begun here.
  const isBeingChecked = useAppSelector(selectVerificationStatus) === VERIFF_STATE.PROCESSING;
  useEffect(() => {
    // The empty dependency list counts the step once for each time the screen is mounted, not
    // again on coming back from the check.
    if (route.params?.onboarding) track(AnalyticsEvent.SignupStepViewed, { step: STEP });
  }, []);
  return (
    <StartScreen
      heading={strings('idVerification.startScreen.description.heading')}
      body={strings(
        isBeingChecked
          ? 'Profile.drivingLicenseProcessingDescription'
          : 'idVerification.startScreen.description.body',
      )}
      button={strings('idVerification.startScreen.startVerification')}
      disabled={isBeingChecked}
      onStart={() =>
        dispatch(checkCameraPermission({ routeName: 'VerificationScreen', returnToPreviousScreen: true }))
      }
    />
  );
}

/** Stands below the provider's own screens. */
function IdentityCheck({ route }: IdentityProps) {
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const isOnboarding = route.params?.onboarding;

  useEffect(() => {
    // Turns false when the screen goes away. It is asked again after each wait, so that a late
    // answer neither opens the provider's screens nor closes a screen that isn't this one.
    let isWanted = true;
    const complete = () => {
      track(AnalyticsEvent.VerificationSubmitted, { verificationType: 'id', provider: 'onfido' });
      if (isOnboarding) track(AnalyticsEvent.SignupStepCompleted, { step: STEP, skipped: false });
      // Stored before `goBack` below, so the start screen comes back into view already locked.
      dispatch(updateVerificationStatus(VERIFF_STATE.PROCESSING));
    };
    const check = async () => {
      try {
        const workflow = await beginCheck();
        // If the rider left while the workflow was being fetched, this is false and the provider
        // isn't opened.
        const outcome = isWanted && (await identityChecks.onfido(workflow));
        // Any outcome other than 'completed' leads back without a message, and the check can be
        // started again.
        if (isWanted && outcome === 'completed') complete();
      } catch (error) {
        // Once the rider has left, a failure is dropped without a word.
        if (isWanted) explainBrokenOff(error);
      }
      // Reached after a completed, an abandoned and a failed check alike, as there is nothing to
      // see on this screen but the progress.
      if (isWanted) navigation.goBack();
    };
    check();
    return () => {
      isWanted = false;
    };
  }, []);

  return <Progress />;
}

/**
 * Gets the token and the run that the provider's screens need. Just one kind of provider is asked
 * for, and an answer of another kind, or one that lacks either value, throws, which `check`
 * explains to the rider.
 */
async function beginCheck() {
  const { data: start } = await initializeVerificationApi({
    documentVerificationType: 'ANY',
    supportedTypes: ['ONFIDO_SDK'],
    data: {},
  });
  // With no data in the answer, both values are undefined and the test below fails, instead of the
  // destructuring.
  const { sdkToken, workflowRunId } = start?.data ?? {};
  if (start?.type === 'ONFIDO_SDK' && sdkToken && workflowRunId) return { sdkToken, workflowRunId };
  throw new Error('The operator named no provider that the app knows');
}
