/**
 * Where photos stand and how they move. Lengths are in points, speeds in points a second. Each function runs
 * in the gesture's thread as well as in the app's.
 */
export interface Size {
  width: number;
  height: number;
}

/** How much of its speed, in seconds, a released finger still adds to its way. */
const VELOCITY_PROJECTION = 0.2;
/** Shares of the viewport that the way must pass to turn the page or to close the viewer. */
const PAGE_CHANGE_THRESHOLD = 1 / 3;
export const DISMISS_THRESHOLD = 0.15;

export function clamp(value: number, min: number, max: number) {
  'worklet';
  return Math.min(Math.max(value, min), max);
}

export function clampIndex(index: number, count: number) {
  'worklet';
  return clamp(index, 0, Math.max(count - 1, 0));
}

/** How far something follows a finger that pulls it beyond its edge: less and less, never the whole dimension. */
export function rubberBand(distance: number, dimension: number, coefficient = 0.55) {
  'worklet';
  if (dimension <= 0) return 0;
  const pull = (Math.abs(distance) * coefficient) / dimension;
  return Math.sign(distance) * (1 - 1 / (pull + 1)) * dimension;
}

/** The size at which the whole photo just fits. One of unknown size fills the viewport. */
export function fitContain(content: Size | null | undefined, viewport: Size): Size {
  'worklet';
  if (!content || content.width <= 0 || content.height <= 0) return viewport;
  const ratio = Math.min(viewport.width / content.width, viewport.height / content.height);
  return { width: content.width * ratio, height: content.height * ratio };
}

/** How far a photo may move each way before one of its edges comes inside the viewport. */
export function getTranslateBounds(fitted: Size, viewport: Size, scale: number) {
  'worklet';
  return {
    x: Math.max(0, (fitted.width * scale - viewport.width) / 2),
    y: Math.max(0, (fitted.height * scale - viewport.height) / 2),
  };
}

/** Keeps the spot of the photo that was under `origin` under `focal` when the scale grows by `scaleRatio`. */
export function getFocalTranslate(focal: number, origin: number, savedTranslate: number, scaleRatio: number) {
  'worklet';
  return focal - scaleRatio * (origin - savedTranslate);
}

interface PageRelease {
  offset: number;
  velocity: number;
  width: number;
  index: number;
  count: number;
}

export function resolvePageIndex({ offset, velocity, width, index, count }: PageRelease) {
  'worklet';
  if (width <= 0 || count <= 0) return index;
  const projected = offset + velocity * VELOCITY_PROJECTION;
  const threshold = width * PAGE_CHANGE_THRESHOLD;
  if (projected < -threshold) return clampIndex(index + 1, count);
  if (projected > threshold) return clampIndex(index - 1, count);
  return clampIndex(index, count);
}

/** -1 closes the viewer off the top, 1 off the bottom, 0 keeps it open. */
export function resolveDismissDirection(release: { offset: number; velocity: number; height: number }) {
  'worklet';
  const projected = release.offset + release.velocity * VELOCITY_PROJECTION;
  return Math.abs(projected) > release.height * DISMISS_THRESHOLD ? Math.sign(projected) : 0;
}

/** The opacity of what has faded away once the viewer is pulled as far as `end`. */
export function fadeUntil(end: number, pulled: number) {
  'worklet';
  return clamp(1 - Math.abs(pulled) / end, 0, 1);
}
