/*
 * Checks the arithmetic behind paging, zooming and closing with plain numbers, without drawing
 * anything. The cases sit on and just beside the limits, and include empty lists and sizes of
 * zero, for which each function has a fallback.
 */
import {
  clampIndex,
  fitContain,
  getFocalTranslate,
  getTranslateBounds,
  resolveDismissDirection,
  resolvePageIndex,
  rubberBand,
} from './geometry';

const phone = { width: 300, height: 600 };

test.each([
  [-3, 5, 0],
  [9, 5, 4],
  [2, 5, 2],
  [2, 0, 0],
])('photo %i of %i opens as %i', (index, count, opened) => {
  expect(clampIndex(index, count)).toBe(opened);
});

test('pulling beyond an edge gets harder and never ends beyond the dimension', () => {
  expect(rubberBand(1, 300)).toBeCloseTo(0.55, 2);
  // The pull is 300 * 0.55 / 300 = 0.55, so the result is 300 * (1 - 1 / 1.55), about 106 points.
  expect(rubberBand(300, 300)).toBeCloseTo(300 * (1 - 1 / 1.55));
  expect(rubberBand(-300, 300)).toBeCloseTo(-rubberBand(300, 300));
  expect(rubberBand(1e9, 300)).toBeLessThan(300);
  // A distance of 0 gives 0 through its sign; a dimension of 0 returns early, before it would be
  // divided by.
  expect([rubberBand(0, 300), rubberBand(50, 0)]).toEqual([0, 0]);
});

test.each([
  ['wide', { width: 1200, height: 600 }, { width: 300, height: 150 }],
  ['tall', { width: 100, height: 400 }, { width: 150, height: 600 }],
  ['not loaded', undefined, phone],
  ['empty', { width: 0, height: 400 }, phone],
])('a photo that is %s fits into the viewport', (_, content, fitted) => {
  expect(fitContain(content, phone)).toEqual(fitted);
});

test('a zoomed photo moves as far as its edges allow, on each axis by itself', () => {
  const wide = { width: 300, height: 150 };
  expect(getTranslateBounds(wide, phone, 1)).toEqual({ x: 0, y: 0 });
  // The width grows to 750, which leaves (750 - 300) / 2 = 225 points each way; the height of 375
  // is still below 600, so that axis stays fixed.
  expect(getTranslateBounds(wide, phone, 2.5)).toEqual({ x: 225, y: 0 });
  expect(getTranslateBounds(wide, phone, 6)).toEqual({ x: 750, y: 150 });
});

test('the spot under the finger stays there while the photo grows', () => {
  // The spot lies (80 - 30) / 1.5 = 33.3 points from the photo's centre. At scale 3 that is 100,
  // so focal 80 needs a translate of -20 and focal -20 one of -120.
  const [origin, savedTranslate, savedScale, ratio] = [80, 30, 1.5, 2];
  const spot = (origin - savedTranslate) / savedScale;
  for (const focal of [80, -20]) {
    const translate = getFocalTranslate(focal, origin, savedTranslate, ratio);
    expect(translate + savedScale * ratio * spot).toBeCloseTo(focal);
  }
});

test.each([
  ['a slow drag past a third', { offset: -101, velocity: 0, index: 1 }, 2],
  ['a slow drag of just a third', { offset: -100, velocity: 0, index: 1 }, 1],
  ['a short quick flick', { offset: -20, velocity: -500, index: 1 }, 2],
  ['a drag that turns back', { offset: -150, velocity: 400, index: 1 }, 1],
  ['a drag to the right', { offset: 150, velocity: 0, index: 1 }, 0],
  ['a drag to the right on the first page', { offset: 150, velocity: 900, index: 0 }, 0],
  ['a flick to the left on the last page', { offset: -150, velocity: -900, index: 2 }, 2],
  ['a viewport without a width', { offset: -150, velocity: 0, index: 1, width: 0 }, 1],
  ['no photos', { offset: -150, velocity: 0, index: 0, count: 0 }, 0],
])('%s', (_, release, page) => {
  // The release is spread last, so a row can replace the width or the count. The limit is 100
  // points: the quick flick projects to -20 - 500 * 0.2 = -120 and turns the page, the drag that
  // turns back to -150 + 80 = -70 and stays.
  expect(resolvePageIndex({ width: 300, count: 3, ...release })).toBe(page);
});

test.each([
  ['down past 15 %', { offset: 91, velocity: 0 }, 1],
  ['down to 15 %', { offset: 90, velocity: 0 }, 0],
  ['a short flick up', { offset: -10, velocity: -450 }, -1],
  ['down, then back', { offset: 200, velocity: -800 }, 0],
])('%s: the viewer closes or stays', (_, release, direction) => {
  // The limit is 90 points and must be passed, not just met. The flick up projects to -10 - 90 =
  // -100 and closes; the returning drag projects to 200 - 160 = 40 and stays.
  expect(resolveDismissDirection({ height: 600, ...release })).toBe(direction);
});
