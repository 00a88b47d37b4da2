import { captureException } from '#/foundation/crash-reports';
import { compressImage as compress } from '#/platform/camera';

const limits = { maxWidth: 1600, maxHeight: 1600, quality: 0.75 };

/** Every photo that is uploaded small goes through here. Gives the small photo's address. */
export const compressImage = async (uri: string, options?: Partial<typeof limits>) =>
  (await compress(uri, { ...limits, ...options })).uri;

/** A photo that can't be made small is sent as it is. `name` and `use` say which one it was. */
export const compressOrKeep = (uri: string, { name, use }: { name: string; use: string }) =>
  compressImage(uri).catch((error) => {
    captureException(error, `${name} compression failed`, {
      title: 'PhotoCompressionError',
      fingerprint: ['photo-compression', use],
    });
    return uri;
  });
