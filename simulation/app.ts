/** What the simulation uses of the app. Bundled for Node and evaluated anew at each start of the app. */
export { createAppStateHandler } from '#/app/lifecycle';
export { createStore } from '#/app/store';
export { setTransport } from '#/backend/network';
export * as auth from '#/foundation/actions/auth';
export { setClock } from '#/foundation/clock';
export { Env } from '#/foundation/env';
export { NavigationService } from '#/foundation/navigation';
export { setNetInfo } from '#/foundation/state/net-info';
export * as payment from '#/payment/actions';
export * as alerts from '#/platform/alert';
export * as map from '#/rental/actions';
