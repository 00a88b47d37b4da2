/** "left" when the rider went away before the end. Rejects on any other failure. */
export type IdentityCheckOutcome = 'completed' | 'left';

/** Both need the permission "camera". Neither reads chips over NFC. */
export interface IdentityChecks {
  onfido(workflow: { sdkToken: string; workflowRunId: string }): Promise<IdentityCheckOutcome>;
  veriff(session: {
    /** One of the two. */
    sessionUrl?: string;
    sessionToken?: string;
    branding: { primary: string; secondary: string };
  }): Promise<IdentityCheckOutcome>;
}
