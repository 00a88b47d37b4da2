import { canOpenLink, openLink } from '#/platform/links';

const WEB_ADDRESS =
  /^(?:https?:\/\/)?([^/:?#]+)(?::\d+)?(?:\/[-a-z\d%_.~+]*)*(?:\?[;&a-z\d%_.~+=-]*)?(?:#[-a-z\d_]*)?$/i;
const IP_ADDRESS = /^(\d{1,3}\.){3}\d{1,3}$/;
const HOST = /^[a-z\d]+(?:(?:\.|-+)[a-z\d]+)*$/i;
const HOST_ENDING = /[a-z\d.][a-z]{2}$/i;

/**
 * The loose one of two tests: whether a text reads like a web address, with or without "https://". It is for pictures
 * and scanned codes; what the app opens has to pass `isValidURL`.
 */
export function isValidUrl(text: unknown) {
  const host = typeof text === 'string' && WEB_ADDRESS.exec(text)?.[1];
  return (
    Boolean(host) &&
    (IP_ADDRESS.test(String(host)) || (HOST.test(String(host)) && HOST_ENDING.test(String(host))))
  );
}

/**
 * The strict one: whether a link from a message or from the operator may be opened. It has to be encrypted ("https")
 * and to name a host.
 */
export const isValidURL = (text: unknown) =>
  typeof text === 'string' && text.startsWith('https') && /[-\w@:%.+~#=]{2,256}\.[a-z]{2,}\b/.test(text);

/** Decodes a value of a query. Payment pages don't always encode what they add. */
export function decodeQueryValue(text: string) {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The query of an address by name; the last of equal names counts. */
export function getUrlParams(url: string, whenEmpty = ''): Record<string, string> {
  const pairs = (url.split('?')[1] ?? '').split('&').map((piece) => piece.split('=').map(decodeQueryValue));
  return Object.fromEntries(
    pairs.filter(([name]) => name).map(([name, value]) => [name, value || whenEmpty]),
  );
}

/** Opens an address outside the app. False when nothing on the phone opens it; never rejects. */
export async function openExternalURL(url: string, options?: { leadsBack?: boolean }): Promise<boolean> {
  try {
    // Android hides other programs from `canOpenLink`, so its answer doesn't count: only the attempt itself
    // tells.
    await canOpenLink(url);
    await openLink(url, options);
    return true;
  } catch {
    return false;
  }
}
