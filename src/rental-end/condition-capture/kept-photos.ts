import { sendChange } from '#/backend/changes';
import { compressOrKeep } from '#/backend/compress-image';
import { bindToSession } from '#/backend/credentials';
import { postRentalFilesApi } from '#/backend/endpoints';
import { type StoredFile, storeFile } from '#/backend/files';
import { captureException } from '#/foundation/crash-reports';
import { delay } from '#/foundation/values';
import { givenForEnd } from '#/rental/given-for-end';

// The photos of a ride's end outlive the camera. A rider on a dead line may leave, and goes on with them later.

const ATTEMPTS = 3;
/**
 * Milliseconds that a rider waits for the photos before they may decide: the ride costs meanwhile. One that has failed
 * late, because nothing moved any more, isn't tried again by itself.
 */
const PATIENCE = { photos: 45_000, attempts: 25_000 };

type FileId = StoredFile['id'];

interface Photos {
  uris: string[];
  arrived: Map<string, FileId>;
  /** Photos that were given up may still arrive. */
  underWay: Map<string, Promise<FileId>>;
  isDelivered: boolean;
}

declare module '#/rental/given-for-end' {
  interface GivenForEnd {
    corners?: Photos;
  }
}

/** All photos of the ride's end, when they were taken already. */
export const keptPhotosOf = (rentalId: number) => givenForEnd(rentalId).corners?.uris;

function keep(rentalId: number, uris: string[]): Photos {
  const given = givenForEnd(rentalId);
  if (given.corners?.uris.join() !== uris.join()) {
    given.corners = { uris, arrived: new Map(), underWay: new Map(), isDelivered: false };
  }
  return given.corners;
}

async function uploadSinglePhoto(uri: string, index: number) {
  const isOver = bindToSession();
  const latest = Date.now() + PATIENCE.attempts;
  const small = await compressOrKeep(uri, { name: 'Vehicle condition photo', use: 'vehicle-condition' });
  const photo = {
    photoName: `vehicle_condition_${index}.jpg`,
    type: 'image/jpg',
    uri: small,
    private: true,
  };
  for (let attempt = 1; ; attempt++) {
    try {
      return (await storeFile(photo)).id;
    } catch (error) {
      if (isOver() || attempt === ATTEMPTS || Date.now() > latest) throw error;
      await delay(1000 * attempt);
    }
  }
}

/** The photo's file. Once it has arrived, however late that was, it isn't sent again. */
function send({ arrived, underWay }: Photos, uri: string, index: number): Promise<FileId> {
  const known = arrived.get(uri);
  if (known !== undefined) return Promise.resolve(known);
  const upload = uploadSinglePhoto(uri, index).then((id) => {
    arrived.set(uri, id);
    return id;
  });
  const earlier = underWay.get(uri)?.catch(() => upload);
  underWay.set(uri, upload);
  const late = delay(PATIENCE.photos).then(() => {
    throw new Error('The photo took too long');
  });
  return Promise.race([upload, late, ...(earlier ? [earlier] : [])]);
}

const reportFailure = (error: unknown) =>
  captureException(error, 'Vehicle condition photo upload failed', {
    title: 'PhotoUploadError',
    fingerprint: ['photo-upload', 'vehicle-condition'],
  });

/** Adds the photos to their ride, and gives their number. It fails once a rider has waited long enough. */
export async function deliverPhotos(rentalId: number, uris: string[]): Promise<number> {
  const photos = keep(rentalId, uris);
  if (photos.isDelivered) return uris.length;
  const results = await Promise.allSettled(uris.map((uri, index) => send(photos, uri, index)));
  const failures = results.filter((result) => result.status === 'rejected');
  for (const { reason } of failures) reportFailure(reason);
  if (failures.length) throw failures[0]?.reason;
  const fileIds = results.flatMap((result) => (result.status === 'fulfilled' ? [result.value] : []));
  await sendChange({
    subject: `photos of ride ${rentalId}`,
    wish: fileIds,
    send: (options) => postRentalFilesApi({ rentalId, fileIds }, options),
    // The camera tells of it, and offers to try again.
    tell: () => {},
  });
  photos.isDelivered = true;
  return fileIds.length;
}
