import { StyleSheet, View } from 'react-native';
import {
  clearPendingProfileStep,
  markPendingProfileStep,
  setOnboardingSelection,
} from '#/backend/onboarding/session';
import {
  getScreenForStepType,
  groupForStepType,
  isPaymentStepType,
  isProfileStepType,
} from '#/backend/onboarding/steps';
import { stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Title } from '#/components/legacy';
import { Button } from '#/components/legacy/app-button';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { type AppNavigation, type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { type AppDispatch, useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { OnboardingTestID } from '../test-ids';

interface Option {
  label: string;
  testID: string;
  choose(navigation: AppNavigation, dispatch: AppDispatch): void;
}

/** How the rider can get a step done. Null for steps that open by themselves when their time has come. */
export function optionFor(step: OnboardingStep): Option | null {
  const { type } = step;
  if (isProfileStepType(type)) {
    return {
      label: strings('OnboardingSelection.profileManual'),
      testID: OnboardingTestID.profileManualOption,
      choose(navigation) {
        setOnboardingSelection(groupForStepType(type));
        const screen = getScreenForStepType(type);
        if (!screen) return;
        markPendingProfileStep(type);
        navigation.navigate(screen, { step });
      },
    };
  }
  if (isPaymentStepType(type)) {
    return {
      label: strings(
        type === 'payment_signup_fee'
          ? 'OnboardingSelection.paymentPackage'
          : 'OnboardingSelection.paymentAdd',
      ),
      testID: OnboardingTestID.paymentOption,
      choose(_, dispatch) {
        setOnboardingSelection(groupForStepType(type), type);
        dispatch(redirection());
      },
    };
  }
  if (type === 'external') {
    return {
      label: strings('OnboardingSelection.external', { title: step.title }),
      testID: OnboardingTestID.externalOption,
      choose(navigation) {
        clearPendingProfileStep();
        navigation.navigate('OnboardingExternalStep', { step });
      },
    };
  }
  if (type === 'business_join') {
    return {
      label: strings('OnboardingSelection.businessJoin'),
      testID: OnboardingTestID.businessJoinOption,
      choose: (navigation) => navigation.navigate('BusinessCode', { onboarding: true, step }),
    };
  }
  return null;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    OnboardingStepSelection: { steps?: OnboardingStep[] } | undefined;
  }
}

interface OnboardingStepSelectionProps {
  route: RouteOf<'OnboardingStepSelection'>;
}

/** The screen for when several steps are open: the rider decides which comes first. */
export function OnboardingStepSelection({ route }: OnboardingStepSelectionProps) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const options = (route.params?.steps ?? []).flatMap((step) => optionFor(step) ?? []);
  return (
    <FormScreen footer={null}>
      <View style={styles.options} testID={OnboardingTestID.stepSelection}>
        <Title accessibilityRole="header" style={stylesHeadings(Colors.colors).HeadingTwo}>
          {strings('OnboardingSelection.title')}
        </Title>
        {options.map(({ label, testID, choose }, index) => (
          <Button
            // biome-ignore lint/suspicious/noArrayIndexKey: two steps of one kind look the same
            key={index}
            buttonStyle="SUBTLE"
            text={label}
            onPress={() => choose(navigation, dispatch)}
            testID={testID}
          />
        ))}
      </View>
    </FormScreen>
  );
}

export const onboardingStepSelectionNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    title: 'Login.signUp',
    back: { onPress: () => navigation.goBack(), testID: OnboardingTestID.closeButton },
  });

const styles = StyleSheet.create({ options: { gap: 16 } });
