const SCALE = 2;

/** A copy of a view as pixels: its boxes and pictures, in the order in which they lie. */
export function paintView(view: Element) {
  const frame = view.getBoundingClientRect();
  const [width, height] = [Math.ceil(frame.width * SCALE), Math.ceil(frame.height * SCALE)];
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d');
  if (!context || !width || !height) return;
  context.scale(SCALE, SCALE);
  for (const part of [view, ...view.querySelectorAll('*')]) {
    const box = part.getBoundingClientRect();
    const [x, y] = [box.left - frame.left, box.top - frame.top];
    const { backgroundColor, borderRadius } = getComputedStyle(part);
    if (backgroundColor !== 'rgba(0, 0, 0, 0)') {
      context.fillStyle = backgroundColor;
      context.beginPath();
      context.roundRect(x, y, box.width, box.height, Number.parseFloat(borderRadius) || 0);
      context.fill();
    }
    if (part instanceof HTMLImageElement && part.complete && part.naturalWidth) {
      const fit = Math.min(box.width / part.naturalWidth, box.height / part.naturalHeight);
      const [w, h] = [part.naturalWidth * fit, part.naturalHeight * fit];
      context.drawImage(part, x + (box.width - w) / 2, y + (box.height - h) / 2, w, h);
    }
  }
  return { pixels: context.getImageData(0, 0, width, height), scale: SCALE };
}
