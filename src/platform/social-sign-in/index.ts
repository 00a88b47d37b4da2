import { GoogleSignin } from '@react-native-google-signin/google-signin';
import * as Apple from 'expo-apple-authentication';
import Constants from 'expo-constants';
import { Platform } from 'react-native';
import { AccessToken, LoginManager, Settings } from 'react-native-fbsdk-next';
import type { SocialResult, SocialSignIn } from './types';

export type * from './types';

function signedIn(token: string | null | undefined, rider: { email?: string } = {}): SocialResult {
  if (!token) throw new Error('The provider gave no token');
  return { outcome: 'signed-in', token, ...rider };
}

/**
 * The operator needs the provider's token once. A library that stayed signed in would hold the rider's account
 * after they have left, and take it without asking the next one.
 */
async function once(signOut: () => unknown, signIn: () => Promise<SocialResult>) {
  await signOut();
  try {
    return await signIn();
  } finally {
    await signOut();
  }
}

export const socialSignIn: SocialSignIn = {
  google: async (webClientId) => {
    GoogleSignin.configure({ webClientId, iosClientId: Constants.expoConfig?.extra?.googleIosClientId });
    await GoogleSignin.hasPlayServices();
    const signOut = () => GoogleSignin.signOut().catch(() => {});
    return once(signOut, async () => {
      const answer = await GoogleSignin.signIn();
      return answer.type === 'cancelled' ? { outcome: 'cancelled' } : signedIn(answer.data.idToken);
    });
  },

  facebook: async () => {
    // Without the id of a Facebook app the library would take the whole app down.
    if (!socialSignIn.isAvailable('facebook')) throw new Error('This build knows no Facebook app');
    Settings.initializeSDK();
    return once(LoginManager.logOut, async () => {
      const { isCancelled } = await LoginManager.logInWithPermissions(['public_profile', 'email']);
      if (isCancelled) return { outcome: 'cancelled' };
      return signedIn((await AccessToken.getCurrentAccessToken())?.accessToken);
    });
  },

  apple: async () => {
    const { EMAIL, FULL_NAME } = Apple.AppleAuthenticationScope;
    try {
      const { identityToken, email, fullName } = await Apple.signInAsync({
        requestedScopes: [EMAIL, FULL_NAME],
      });
      const rider = {
        email: email ?? undefined,
        firstName: fullName?.givenName ?? undefined,
        lastName: fullName?.familyName ?? undefined,
      };
      return signedIn(identityToken, rider);
    } catch (error) {
      if ((error as { code?: string }).code === 'ERR_REQUEST_CANCELED') return { outcome: 'cancelled' };
      throw error;
    }
  },

  isAvailable: (provider) => {
    const isApple = Platform.OS === 'ios';
    const { facebookAppId, googleIosClientId } = Constants.expoConfig?.extra ?? {};
    if (provider === 'apple') return isApple;
    if (provider === 'google') return !isApple || Boolean(googleIosClientId);
    // On Apple's phones Facebook gives operators no token that they could check, unless riders let it track
    // them.
    return !isApple && Boolean(facebookAppId);
  },
};
