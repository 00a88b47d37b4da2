import type { NewsletterChoices } from '#/auth/newsletter-options';

type Stored = NewsletterChoices | null | undefined;

/** The channels whose consent has changed, those that were known before first. */
export function diffNewsletterOptions(before: Stored, after: Stored) {
  const channels = new Set([...Object.keys(before ?? {}), ...Object.keys(after ?? {})]);
  return [...channels]
    .map((channel) => ({ channel, granted: Boolean(after?.[channel]), was: Boolean(before?.[channel]) }))
    .filter(({ granted, was }) => granted !== was)
    .map(({ channel, granted }) => ({ channel, granted }));
}
