import type { IdentityChecks } from './types';

export type * from './types';

/** What Apple's and Android's forms of the provider say when the rider goes away. */
const exits = ['userExit', 'USER_LEFT_ACTIVITY'];

export const identityChecks: IdentityChecks = {
  async onfido(workflow) {
    // The library is loaded with the first check: few riders ever need one, and nobody while the app starts.
    const { Onfido, OnfidoNFCOptions } = await import('@onfido/react-native-sdk');
    try {
      await Onfido.start({ ...workflow, nfcOption: OnfidoNFCOptions.DISABLED });
      return 'completed';
    } catch (error) {
      if (exits.includes((error as { code?: string }).code ?? '')) return 'left';
      throw error;
    }
  },

  async veriff(session) {
    const { default: VeriffSdk } = await import('@veriff/react-native-sdk');
    const { status } = await VeriffSdk.launchVeriff(session);
    if (status === VeriffSdk.statusDone) return 'completed';
    if (status === VeriffSdk.statusCanceled) return 'left';
    throw new Error(`The check ended with ${status}`);
  },
};
