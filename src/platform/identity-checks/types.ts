/** How a check ended: "left" when the rider went away before the end. Any other failure rejects. */
export type IdentityCheckOutcome = 'completed' | 'left';

/** The two providers that check papers. Neither reads chips over NFC. */
export interface IdentityChecks {
  /** Needs the permission "camera"; the other provider asks for it by itself. */
  onfido(workflow: { sdkToken: string; workflowRunId: string }): Promise<IdentityCheckOutcome>;
  veriff(session: {
    /** Give either `sessionUrl` or `sessionToken`. */
    sessionUrl?: string;
    sessionToken?: string;
    branding: { primary: string; secondary: string };
  }): Promise<IdentityCheckOutcome>;
}
