/**
 * Types the part of the library that `identityChecks` uses; a session's outcome is a string to
 * compare with the two status fields.
 */
declare module '@veriff/react-native-sdk' {
  const VeriffSdk: {
    launchVeriff(session: {
      sessionUrl?: string;
      sessionToken?: string;
      branding: { primary: string; secondary: string };
    }): Promise<{ status: string }>;
    statusDone: string;
    statusCanceled: string;
  };
  export default VeriffSdk;
}
