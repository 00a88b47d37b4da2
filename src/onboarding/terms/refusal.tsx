import { useRef, useState } from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { now } from '#/foundation/dates/clock';
import type { TermsRefusal } from '#/foundation/state/terms-refusal';
import { strings } from '#/foundation/texts/translations';
import { TermsAcceptanceContent } from './content';
import { getRefusalSummary } from './rules';
import { getTermsSummaryText } from './summary-text';
import { useTermsAcceptance } from './use-terms-acceptance';

interface TermsRefusalAcceptanceProps extends TermsRefusal {
  /** Closes the view. A promise keeps the view busy until it is known whether it stays. */
  onAccepted(): unknown;
  onLater(): void;
}

function useTermsRefusal({ errorCode, locator, onAccepted, onLater }: TermsRefusalAcceptanceProps) {
  const { effectiveDate, ...terms } = useTermsAcceptance(locator);
  const { track } = useAnalytics();
  const [isAccepted, setIsAccepted] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);
  const hasLeft = useRef(false);

  const summary = getRefusalSummary(errorCode, effectiveDate, now());
  // New terms say only once they are loaded from when on they apply.
  const isSummaryKnown = summary.variant === 'newSignup' || terms.document.status === 'ready';

  return {
    ...terms,
    summary: isSummaryKnown ? getTermsSummaryText(summary) : undefined,
    acceptLabel: strings(
      summary.variant === 'inEffect' ? 'TermsAcceptance.acceptNew' : 'TermsAcceptance.accept',
    ),
    isAccepting: terms.isAccepting || isAccepted,
    isBusy: terms.isAccepting || isLeaving,

    async accept() {
      // A rider who has put the terms off meanwhile no longer wants what they stood before.
      if (!(await terms.accept()) || hasLeft.current) return;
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
    },

    later() {
      hasLeft.current = true;
      setIsLeaving(true);
      onLater();
    },
  };
}

/** The terms that stood between the rider and what they wanted to do. */
export function TermsRefusalAcceptance(props: TermsRefusalAcceptanceProps) {
  const { openDocument, dismissNotice, retry, accept, later, ...view } = useTermsRefusal(props);
  return (
    <TermsAcceptanceContent
      {...view}
      onOpenDocument={openDocument}
      onDismissNotice={dismissNotice}
      onRetry={retry}
      onAccept={accept}
      onLater={later}
    />
  );
}
