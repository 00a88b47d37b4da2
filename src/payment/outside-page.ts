import { strings } from '#/foundation/texts/translations';
import { openExternalURL } from '#/foundation/urls';
import { showAlert } from '#/platform/alert';

export const tellUnopened = () =>
  showAlert({
    title: strings('Alert.invalidRedirectionUrlTitle'),
    message: strings('Alert.invalidRedirectionUrlDescription'),
  });

/**
 * Hands a page of a bank or provider to the phone's own browser; it leads back with a link. False when there
 * was nothing to open: the rider knows it then.
 */
export async function openOutsidePage(address?: string): Promise<boolean> {
  const isOpen = Boolean(address) && (await openExternalURL(address as string, { leadsBack: true }));
  if (!isOpen) tellUnopened();
  return isOpen;
}
