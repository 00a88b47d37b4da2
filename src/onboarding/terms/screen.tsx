import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { subscribeBackButton } from '#/platform/back-button';
import { removeScreen } from '../remove-screen';
import { TermsRefusalAcceptance } from './refusal';
import { TermsStepAcceptance } from './step';

declare module '#/foundation/navigation' {
  interface RouteParams {
    TermsAcceptance: { step: OnboardingStep } | { refusal: TermsRefusal };
  }
}

interface TermsAcceptanceScreenProps {
  route: RouteOf<'TermsAcceptance'>;
}

export function TermsAcceptanceScreen({ route: { params } }: TermsAcceptanceScreenProps) {
  const navigation = useAppNavigation();
  useBlockScreenExit();
  if ('step' in params) return <TermsStepAcceptance step={params.step} />;

  const close = () => removeScreen(navigation);
  return <TermsRefusalAcceptance {...params.refusal} onAccepted={close} onLater={close} />;
}

/** Blocks the phone's ways back: the rider goes on with the screen's own buttons only. */
function useBlockScreenExit() {
  const isFocused = useIsFocused();
  useEffect(() => (isFocused ? subscribeBackButton(() => true) : undefined), [isFocused]);
}
