import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { markStepSkipped } from '#/backend/onboarding/session';
import { useSkipStepMutation } from '#/backend/queries/onboarding';
import { StatusBar, stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { ProgressBar, Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useMovingOn } from '#/components/moving-on';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';

export const useStep = () =>
  useRoute<RouteProp<Record<string, { step?: OnboardingStep } | undefined>>>().params?.step;

interface ProfileStepProps {
  question: string;
  /** What the rider has entered can be saved. */
  isReady: boolean;
  isSaving: boolean;
  onNext(): void;
  /** Hides the foot, which leaves its place to the keyboard. */
  isFooterHidden?: boolean;
  testID?: string;
  children: ReactNode;
}

/** A screen that asks the rider one question about themselves. */
export function ProfileStep({
  question,
  isReady,
  isSaving,
  onNext,
  isFooterHidden = false,
  testID,
  children,
}: ProfileStepProps) {
  const stages = useAppSelector(calculateProgressBar);
  return (
    <FormScreen
      testID={testID}
      footer={
        !isFooterHidden && (
          <OnboardingProfileStatusBar inProgress={isSaving} disabled={!isReady} press={onNext} />
        )
      }
    >
      <ProgressBar
        title={strings('Profile.profile')}
        state={1}
        length={stages}
        customProgressBar={styles.progress}
      />
      <Text
        accessibilityRole="header"
        style={[
          stylesHeadings(Colors.colors).HeadingTwo,
          styles.question,
          { writingDirection: getWritingDirection() },
        ]}
      >
        {question}
      </Text>
      {children}
    </FormScreen>
  );
}

interface StatusBarProps {
  inProgress: boolean;
  disabled: boolean;
  press(): void;
}

/** The foot of a step. It leads on, or past the step where the operator can do without. */
export function OnboardingProfileStatusBar({ inProgress, disabled, press }: StatusBarProps) {
  const { type, skippable = false } = useStep() ?? {};
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const [skipStep, { isLoading }] = useSkipStepMutation();
  const [isMovingOn, moveOn] = useMovingOn();
  const isBusy = inProgress || isLoading || isMovingOn;

  useEffect(() => {
    if (type) track(AnalyticsEvent.SignupStepViewed, { step: type });
  }, [type]);

  const skip = async () => {
    if (!type || isBusy) return;
    const { error } = await skipStep(type);
    if (!error) markStepSkipped(type);
    // A rider who has closed the step meanwhile isn't called back.
    if (!navigation.isFocused()) return;
    dispatch(redirection());
    moveOn();
  };

  return (
    <StatusBar
      inProgress={isBusy}
      disabled={disabled || isBusy}
      press={press}
      skippable={skippable}
      onSkip={skip}
    />
  );
}

/** The header of a step. Closing it leaves the onboarding: the map asks for what is missing when it is needed. */
export const profileStepNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    title: 'Login.signUp',
    close: { onPress: () => navigation.navigate('Map'), testID: OnboardingTestID.closeButton },
  });

const styles = StyleSheet.create({ progress: { paddingBottom: 24 }, question: { marginBottom: 16 } });
