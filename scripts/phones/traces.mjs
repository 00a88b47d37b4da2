/**
 * Stand-ins for libraries that keep something of the rider on the phone until they are told to forget it. What they
 * hold stands in `kept`.
 */
export function traces({ os, toApp, kept }) {
  const keep = (what) => async () => void kept.add(what);
  const forget = (what) => async () => void kept.delete(what);
  const account = (provider) => `${provider}:demo@fernwick.example`;

  return {
    /** Android's network library stores what it fetched, unless the app declines. */
    answered({ method, headers }) {
      const isDeclined = /no-store/.test(headers.get('cache-control'));
      if (os === 'android' && method === 'GET' && !isDeclined) kept.add('answers');
    },
    native: {
      BrazeReactBridge: {
        initialize: keep('messaging'),
        wipeData: forget('messaging'),
        getInitialPushPayload: (tell) => tell(null, null),
      },
      RNGoogleSignin: {
        playServicesAvailable: async () => true,
        signOut: forget('Google'),
        signIn: async () => {
          kept.add('Google');
          return toApp({ idToken: account('google'), scopes: [], user: {} });
        },
      },
      FBLoginManager: {
        logOut: forget('Facebook'),
        logInWithPermissions: async () => {
          kept.add('Facebook');
          return toApp({ isCancelled: false });
        },
      },
      FBAccessToken: {
        getCurrentAccessToken: (tell) => tell(toApp({ accessToken: account('facebook') })),
      },
    },
    expo: {
      SupportChat: { open: keep('the chat'), end: forget('the chat') },
      WebPages: { forget: forget('pages') },
    },
  };
}
