/*
 * Asks for a store review in a dialog, and keeps a stored note so that later calls end early.
 */
import { ASYNC_STORAGE } from '#/foundation/constants';
import { notes } from '#/foundation/notes';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { getDeviceInfo } from '#/platform/device';
import { openLink } from '#/platform/links';

/** Offers to review the app, once for each installation, whatever the rider answers. */
export async function appStoreRating() {
  const { applicationId } = getDeviceInfo();
  // Without an application id there is no link to open; the note stays unwritten, so a later call
  // can still ask.
  if (!applicationId || (await notes.read(ASYNC_STORAGE.RATE_APP)) === '1') return;
  // Written before the dialog appears, so an unanswered one counts too.
  await notes.write(ASYNC_STORAGE.RATE_APP, '1');
  const openStore = () =>
    openLink(`market://details?id=${applicationId}`).catch(() =>
      showAlert({ title: strings('Summary.errorGoogle') }),
    );
  showAlert({
    title: strings('Summary.rateUs'),
    message: strings('Summary.shareReview'),
    buttons: [
      { text: strings('Summary.sure'), onPress: openStore },
      { text: strings('Summary.noThanks'), style: 'cancel' },
    ],
  });
}
