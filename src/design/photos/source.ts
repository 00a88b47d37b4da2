/** A picture of the app itself, or the address of one. */
export type PhotoSource = number | { uri?: string };

/** The same photo may stand in a list twice. */
export const getCarouselImageKey = (source: PhotoSource, position: number) =>
  `${typeof source === 'number' ? source : (source.uri ?? '')}-${position}`;
