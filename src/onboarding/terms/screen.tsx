import { type RouteProp, useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { subscribeBackButton } from '#/platform/back-button';
import { removeScreen } from '../remove-screen';
import { TermsRefusalAcceptance } from './refusal';
import { TermsStepAcceptance } from './step';

interface TermsAcceptanceScreenProps {
  route: RouteProp<{ TermsAcceptance: { step: OnboardingStep } | { refusal: TermsRefusal } }>;
}

export function TermsAcceptanceScreen({ route: { params } }: TermsAcceptanceScreenProps) {
  const navigation = useAppNavigation();
  useBlockScreenExit();
  if ('step' in params) return <TermsStepAcceptance step={params.step} />;

  const close = () => removeScreen(navigation);
  return <TermsRefusalAcceptance {...params.refusal} onAccepted={close} onLater={close} />;
}

/** The rider goes on with the screen's own buttons only. */
function useBlockScreenExit() {
  const isFocused = useIsFocused();
  useEffect(() => (isFocused ? subscribeBackButton(() => true) : undefined), [isFocused]);
}
