export { AUTH_CONFIG, KeychainStorage } from './keychain-storage';
export { setupListeners } from './refetch-triggers';
export { bindToSession, endWithSession, type IsOver } from './session';
export { credentialsReducer } from './state';
export { credentialsLoaded, expiryOf, keepCredentials, readCredentials, readTokens, riderIn } from './tokens';
export { credentialsRoot$ } from './workflow';
