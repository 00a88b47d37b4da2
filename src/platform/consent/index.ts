import type { ConsentManager } from './types';

export type * from './types';

/** The library is loaded on first use: most operators' builds ask for no consent. */
const load = () => import('@usercentrics/react-native-sdk');

const read = (consents: { templateId: string; dataProcessor: string; status: boolean }[] = []) =>
  consents.map(({ templateId, dataProcessor, status }) => ({ templateId, dataProcessor, status }));

export const consentManager: ConsentManager = {
  configure: async (settingsId) => {
    const { Usercentrics, UsercentricsOptions } = await load();
    Usercentrics.configure(new UsercentricsOptions({ settingsId }));
  },
  status: async () => {
    const { shouldCollectConsent, consents } = await (await load()).Usercentrics.status();
    return { shouldCollectConsent, consents: read(consents) };
  },
  showFirstLayer: async () => read((await (await load()).Usercentrics.showFirstLayer()).consents),
  showSecondLayer: async () => {
    const { BannerSettings, SecondLayerStyleSettings, Usercentrics } = await load();
    // The details get a close button: the rider came to look, not to decide again.
    const style = new SecondLayerStyleSettings(undefined, true);
    return read((await Usercentrics.showSecondLayer(new BannerSettings(undefined, style))).consents);
  },
};
