import { captureException } from '#/foundation/crash-reports';
import { compressImage as compress } from '#/platform/camera';

const limits = { maxWidth: 1600, maxHeight: 1600, quality: 0.75 };

/**
 * Makes a photo small and gives the small one's address. Every photo that is uploaded small goes through
 * here.
 */
export const compressImage = async (uri: string, options?: Partial<typeof limits>) =>
  (await compress(uri, { ...limits, ...options })).uri;

/**
 * Makes a photo small, or keeps it as it is when that fails. `name` and `use` say in the report which one it
 * was.
 */
export const compressOrKeep = (uri: string, { name, use }: { name: string; use: string }) =>
  compressImage(uri).catch((error) => {
    captureException(error, `${name} compression failed`, {
      title: 'PhotoCompressionError',
      fingerprint: ['photo-compression', use],
    });
    return uri;
  });
