/**
 * Keys of the local operator. The values here are known to everybody and only good for a machine that
 * nobody else reaches; the variables replace them.
 */
export const secrets = {
  /** The key that the app's build has as well (API_SIGNING_SECRET there, too). */
  apiSigning: process.env.API_SIGNING_SECRET ?? 'fernwick-development-secret',
  tokens: process.env.OPERATOR_TOKEN_SECRET ?? 'fernwick-development-token-secret',
  /** The password of every demo rider. */
  demoPassword: process.env.OPERATOR_DEMO_PASSWORD ?? 'Fernwick-1',
};
