import type { ObserveTextLayout, TextLine } from './types';

export type * from './types';

/** The page tells a box for each run of letters; those beside each other are one line. */
function readLines(element: Element): TextLine[] {
  const range = document.createRange();
  range.selectNodeContents(element);
  const { top } = element.getBoundingClientRect();
  const lines: TextLine[] = [];
  for (const box of range.getClientRects()) {
    const y = box.top - top;
    const line = lines.at(-1);
    if (line && y + box.height / 2 < line.y + line.height) {
      const bottom = Math.max(line.y + line.height, y + box.height);
      line.y = Math.min(line.y, y);
      line.height = bottom - line.y;
    } else lines.push({ y, height: box.height });
  }
  return lines;
}

export const observeTextLayout: ObserveTextLayout = (report) => ({
  onLayout({ nativeEvent }) {
    const { layout, target } = nativeEvent as typeof nativeEvent & { target: Element };
    report({ height: layout.height, lines: readLines(target) });
  },
});
