import { RouteStack } from './route-stack';
import { signedOutRoutes } from './routes';

const common = { headerShown: false };

/** What a visitor can reach. */
export const SignedOut = () => <RouteStack routes={signedOutRoutes} common={common} />;
