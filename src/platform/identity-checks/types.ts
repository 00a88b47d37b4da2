/** "left" when the rider went away before the end. Rejects on any other failure. */
export type IdentityCheckOutcome = 'completed' | 'left';

/** Neither reads chips over NFC. */
export interface IdentityChecks {
  /** Needs the permission "camera"; the other provider asks for it by itself. */
  onfido(workflow: { sdkToken: string; workflowRunId: string }): Promise<IdentityCheckOutcome>;
  veriff(session: {
    /** One of the two. */
    sessionUrl?: string;
    sessionToken?: string;
    branding: { primary: string; secondary: string };
  }): Promise<IdentityCheckOutcome>;
}
