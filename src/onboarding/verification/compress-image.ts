import { compressImage as compress } from '#/platform/camera';

const limits = { maxWidth: 1600, maxHeight: 1600, quality: 0.75 };

/** Every photo that is uploaded small goes through here. Gives the small photo's address. */
export const compressImage = async (uri: string, options?: Partial<typeof limits>) =>
  (await compress(uri, { ...limits, ...options })).uri;
