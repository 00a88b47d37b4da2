import { useState } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { now } from '#/foundation/clock';
import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { strings } from '#/foundation/translations';
import { TermsAcceptanceContent } from './content';
import { getRefusalSummary } from './rules';
import { getTermsSummaryText } from './summary-text';
import { useTermsAcceptance } from './use-terms-acceptance';

interface TermsRefusalAcceptanceProps extends TermsRefusal {
  /** Takes the view away, or gives a promise for the moment when it is known whether it stays. */
  onAccepted(): unknown;
  onLater(): void;
}

/** The terms that stood between the rider and what they wanted to do. */
export function TermsRefusalAcceptance({
  errorCode,
  locator,
  onAccepted,
  onLater,
}: TermsRefusalAcceptanceProps) {
  const terms = useTermsAcceptance(locator);
  const { track } = useAnalytics();
  const [isAccepted, setIsAccepted] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);

  const summary = getRefusalSummary(errorCode, terms.effectiveDate, now());
  // Of new terms it can only be said from when on they apply once they are there.
  const isSummaryKnown = summary.variant === 'newSignup' || terms.document.status === 'ready';

  const accept = async () => {
    if (!(await terms.accept())) return;
    setIsAccepted(true);
    track(AnalyticsEvent.ConsentChoiceSubmitted, {
      channel: 'terms',
      granted: true,
      surface: 'terms_reaccept',
    });
    const pending = onAccepted();
    if (!pending) return;
    await pending;
    setIsAccepted(false);
  };

  return (
    <TermsAcceptanceContent
      document={terms.document}
      summary={isSummaryKnown ? getTermsSummaryText(summary) : undefined}
      notice={terms.notice}
      acceptLabel={strings(
        summary.variant === 'inEffect' ? 'TermsAcceptance.acceptNew' : 'TermsAcceptance.accept',
      )}
      isAccepting={terms.isAccepting || isAccepted}
      isBusy={terms.isAccepting || isLeaving}
      onOpenDocument={terms.openDocument}
      onDismissNotice={terms.dismissNotice}
      onRetry={terms.retry}
      onAccept={accept}
      onLater={() => {
        setIsLeaving(true);
        onLater();
      }}
    />
  );
}
