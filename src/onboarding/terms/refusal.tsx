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
  /** Takes the view away, or gives a promise for the moment when it is known whether it stays. */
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
  // Of new terms it can only be said from when on they apply once they are there.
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
      // Who has put it off meanwhile no longer wants what the terms stood before.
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
