import { useTranslations } from '../kit-texts';

export interface PhotoLabels {
  /** What the photos are called together. */
  accessibilityLabel?: string;
  getImageAccessibilityLabel?(index: number, total: number): string;
}

/** What screen readers hear of photos of which one is shown: several can be paged through, a single one can't. */
export function useHeardPhotos(
  { accessibilityLabel, getImageAccessibilityLabel }: PhotoLabels,
  index: number,
  count: number,
) {
  const { photos } = useTranslations();
  const shown = getImageAccessibilityLabel?.(index, count);
  const name = accessibilityLabel ?? photos;
  if (!count) return {};
  if (count === 1) return { role: 'img', accessibilityLabel: shown ?? name } as const;
  return {
    role: 'slider',
    accessibilityLabel: name,
    'aria-valuemin': 1,
    'aria-valuemax': count,
    'aria-valuenow': index + 1,
    'aria-valuetext': shown,
  } as const;
}
