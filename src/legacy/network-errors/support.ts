import { useAppSelector } from '#/foundation/store';
import { openLink } from '#/platform/links';

/** The operator's number; empty where nobody takes calls. */
export const useSupportPhone = () =>
  useAppSelector(({ auth }) => auth.settings['support.methods'].phone ?? '');

export const callSupport = (phone: string) =>
  openLink(`tel:${phone}`).catch((error) => console.debug('The phone could not call', error?.message));
