import { useEffect, useState } from 'react';
import { useSkipStepMutation } from '#/backend/queries/onboarding';
import { redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { now } from '#/foundation/dates/clock';
import { useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { TermsAcceptanceContent } from './content';
import { getTermsSummary } from './rules';
import { getTermsSummaryText } from './summary-text';
import { useTermsAcceptance } from './use-terms-acceptance';

function useTermsAcceptanceStep({ type, branchId, skippable }: OnboardingStep) {
  const isUpdate = Boolean(skippable);
  const newSignup = !isUpdate;
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const [skipStep] = useSkipStepMutation();
  const { effectiveDate, ...terms } = useTermsAcceptance(branchId ? { branchId } : undefined);
  const { status } = terms.document;
  const [isLeaving, setIsLeaving] = useState(false);

  useEffect(() => {
    track(AnalyticsEvent.SignupStepViewed, { step: type, newSignup });
  }, [type]);
  useMissingTermsReport(branchId, newSignup && status === 'unavailable');

  const leave = () => {
    setIsLeaving(true);
    navigation.navigate('Map');
  };

  const accept = async () => {
    if (!(await terms.accept())) return;
    track(AnalyticsEvent.SignupStepCompleted, { step: type, skipped: false, newSignup });
    track(AnalyticsEvent.ConsentChoiceSubmitted, { channel: 'terms', granted: true, surface: 'terms_step' });
    if (navigation.isFocused()) leave();
    if (newSignup) dispatch(redirection());
  };

  const skip = async () => {
    const answer = skipStep(type);
    leave();
    if (!(await answer).error) {
      track(AnalyticsEvent.SignupStepCompleted, { step: type, skipped: true, newSignup });
    }
  };

  // Terms that can't be loaded keep nobody from the map, where a ride may be under way. New riders
  // can't rent before they accept them.
  const isOffline = useAppSelector(({ netInfo }) => netInfo.isInternetReachable === false);
  const isOutOfReach = status !== 'ready' && (status !== 'loading' || isOffline);
  const later = isUpdate ? skip : isOutOfReach ? leave : undefined;

  const summary = getTermsSummary(isUpdate, effectiveDate, now());
  return {
    ...terms,
    summary: newSignup || status === 'ready' ? getTermsSummaryText(summary) : undefined,
    isBusy: terms.isAccepting || isLeaving,
    accept,
    later,
  };
}

/** The terms as a step of the onboarding. New riders must accept them; the others may be reminded later. */
export function TermsStepAcceptance({ step }: { step: OnboardingStep }) {
  const { openDocument, dismissNotice, retry, accept, later, ...view } = useTermsAcceptanceStep(step);
  return (
    <TermsAcceptanceContent
      {...view}
      acceptLabel={strings(step.skippable ? 'TermsAcceptance.acceptNew' : 'TermsAcceptance.accept')}
      onOpenDocument={openDocument}
      onDismissNotice={dismissNotice}
      onRetry={retry}
      onAccept={accept}
      onLater={later}
    />
  );
}

/** Reports missing terms: new riders can't get through without them, so somebody has to hear of it. */
function useMissingTermsReport(branchId: number | undefined, isMissing: boolean) {
  useEffect(() => {
    if (branchId) return;
    captureException(
      new Error('T&C step without branchId'),
      '[useTermsAcceptanceStep] T&C step has no branch, so its T&C cannot be loaded',
      { title: 'TermsStepMissingBranch', fingerprint: ['terms-step-missing-branch'] },
    );
  }, [branchId]);
  useEffect(() => {
    if (!branchId || !isMissing) return;
    captureException(
      new Error('Mandatory T&C step without a document'),
      '[useTermsAcceptanceStep] mandatory T&C step has no document to accept',
      { title: 'TermsStepUnavailable', fingerprint: ['terms-step-unavailable'] },
    );
  }, [branchId, isMissing]);
}
