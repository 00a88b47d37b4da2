import { useEffect, useRef } from 'react';
import { identityChecks } from '#/platform/identity-checks';
import { Progress } from './progress';

/** How the provider's screens ended; undefined when the rider has sent everything in. */
export type OnfidoOutcome = undefined | { code: 'USER_EXIT' } | { code: 'ERROR'; error: unknown };

interface OnfidoProps {
  sdkToken?: string;
  workflowRunId?: string;
  /** Called once for each run, and never after this view is gone. */
  onFinished(outcome?: OnfidoOutcome): void;
}

/** Stands behind the provider's own screens. */
export function OnfidoVerificationSDK({ sdkToken, workflowRunId, onFinished }: OnfidoProps) {
  const latest = useRef(onFinished);
  latest.current = onFinished;
  useEffect(() => {
    if (!sdkToken || !workflowRunId) return;
    let isWanted = true;
    const finish = (outcome?: OnfidoOutcome) => {
      if (isWanted) latest.current(outcome);
    };
    identityChecks.onfido({ sdkToken, workflowRunId }).then(
      (outcome) => finish(outcome === 'left' ? { code: 'USER_EXIT' } : undefined),
      (error) => finish({ code: 'ERROR', error }),
    );
    return () => {
      isWanted = false;
    };
  }, [sdkToken, workflowRunId]);
  return <Progress />;
}
