import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { removeScreen } from '../remove-screen';
import { visitProvider } from './provider-page';

declare module '#/foundation/navigation' {
  interface RouteParams {
    OnboardingExternalStep: { step?: OnboardingStep } | undefined;
  }
}

interface OnboardingExternalStepProps {
  route: RouteOf<'OnboardingExternalStep'>;
}

/** Waits while another company asks for the rider's data, on a page of its own. */
export function OnboardingExternalStep({ route }: OnboardingExternalStepProps) {
  const { track } = useAnalytics();
  const { type, redirectUrl } = route.params?.step ?? {};
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();

  useEffect(() => {
    const visit = async () => {
      if (type === 'external' && redirectUrl) {
        track(AnalyticsEvent.SignupStepViewed, { step: type });
        if (!(await visitProvider(redirectUrl, navigation.isFocused)) || !navigation.isFocused()) return;
      }
      // This screen leaves the stack, so that going back from the next step leads past it: it has nothing left to
      // wait for.
      navigation.addListener('blur', () => removeScreen(navigation));
      dispatch(redirection());
    };
    visit();
  }, []);

  const { BACKGROUND, PRIMARY } = Colors.colors;
  return (
    <View style={[styles.screen, { backgroundColor: BACKGROUND }]}>
      <ActivityIndicator color={PRIMARY} size={30} />
    </View>
  );
}

export const onboardingExternalStepNavigationOptions = { headerShown: false };

const styles = StyleSheet.create({ screen: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
