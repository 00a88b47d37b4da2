import { RouteStack } from './route-stack';
import { signedOutRoutes } from './routes';

const common = { headerShown: false };

/** All screens of a visitor. */
export const SignedOut = () => <RouteStack routes={signedOutRoutes} common={common} />;
