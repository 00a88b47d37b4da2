import type { MapService } from './types';

const STYLES = 'mapbox://styles/';

export const service: { accessToken: string; url?: string } = { accessToken: '' };

export function rememberService({ accessToken, url }: MapService) {
  if (accessToken) service.accessToken = accessToken;
  if (url !== undefined) service.url = url || undefined;
}

/** The web address of a style of the map platform, or of whoever stands in for it. */
export function styleAddress(styleUrl: string, platform = service.url) {
  if (!styleUrl.startsWith(STYLES) || !platform) return styleUrl;
  const id = styleUrl.slice(STYLES.length);
  return `${platform}/styles/v1/${id}?access_token=${encodeURIComponent(service.accessToken)}`;
}
