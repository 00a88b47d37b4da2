import { secrets } from '../../sandbox/secrets';
import { type Button, forRiders, oneOf } from './button';

const names = ['demo', 'riding', 'holding', 'business', 'owing'];

export const account = {
  'sign in': ({ state, app }, pick) => {
    const { isAuthorized, appLoaded, inProgress } = state().auth;
    if (isAuthorized || !appLoaded || inProgress) return undefined;
    const email = `${oneOf(names, pick)}@fernwick.example`;
    return app().auth.loginUser({ email, password: secrets.demoPassword });
  },
  'sign out': forRiders(({ app }) => app().auth.logoutUser()),
} satisfies Record<string, Button>;
