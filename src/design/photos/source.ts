/** A picture of the app itself, or the address of one. */
export type PhotoSource = number | { uri?: string };

/** A key for each photo of a list. The position belongs to it: the same photo may stand in a list twice. */
export const getCarouselImageKey = (source: PhotoSource, position: number) =>
  `${typeof source === 'number' ? source : (source.uri ?? '')}-${position}`;
