import { reportOnce } from '#/foundation/failure/report-once';

/** Makes the shapes of each record by itself: one that can't be drawn stays out, and hides none of the others. */
export const drawEach = <Item, Shape>(
  items: readonly Item[],
  draw: (item: Item, index: number) => Shape | readonly Shape[],
): Shape[] =>
  items.flatMap((item, index) => {
    try {
      return draw(item, index);
    } catch (error) {
      reportOnce(`A record can't be drawn on the map: ${error}`);
      return [];
    }
  });
