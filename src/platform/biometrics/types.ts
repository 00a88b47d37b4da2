export type IsBiometricsAvailable = () => Promise<boolean>;
export type ConfirmWithBiometrics = (prompt: string) => Promise<boolean>;
