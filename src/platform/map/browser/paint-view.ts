/** Pixels for each point of the drawn view, sharp enough for a phone's screen. */
const SCALE = 2;

const pictures = new Map<string, Promise<ImageBitmap>>();

/**
 * Loads a picture for painting. The one that the page shows can't be read back when it comes from another
 * address.
 */
function pictureFrom(address: string) {
  let picture = pictures.get(address);
  if (!picture) {
    picture = fetch(address)
      .then((answer) => answer.blob())
      .then((data) => createImageBitmap(data));
    picture.catch(() => pictures.delete(address));
    pictures.set(address, picture);
  }
  return picture;
}

/** A view as pixels: its boxes and pictures, in the order in which they lie. */
export async function paintView(view: Element) {
  const frame = view.getBoundingClientRect();
  const [width, height] = [Math.ceil(frame.width * SCALE), Math.ceil(frame.height * SCALE)];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  // `willReadFrequently` keeps the canvas off the graphics card: reading back from there would hold up the
  // page.
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context || !width || !height) return;
  context.scale(SCALE, SCALE);
  for (const part of [view, ...view.querySelectorAll('*')]) {
    const box = part.getBoundingClientRect();
    const [x, y] = [box.left - frame.left, box.top - frame.top];
    const { backgroundColor, borderRadius, borderTopWidth, borderTopColor } = getComputedStyle(part);
    const border = Number.parseFloat(borderTopWidth) || 0;
    const radius = Math.min(Number.parseFloat(borderRadius) || 0, box.width / 2, box.height / 2);
    for (const [color, inset] of [
      [border ? borderTopColor : '', 0],
      [backgroundColor, border],
    ] as const) {
      context.fillStyle = color || 'transparent';
      context.beginPath();
      const [w, h] = [box.width - 2 * inset, box.height - 2 * inset];
      context.roundRect(x + inset, y + inset, w, h, Math.max(0, radius - inset));
      context.fill();
    }
    if (part instanceof HTMLImageElement && part.src) {
      const picture = await pictureFrom(part.src);
      const fit = Math.min(box.width / picture.width, box.height / picture.height);
      const [w, h] = [picture.width * fit, picture.height * fit];
      context.drawImage(picture, x + (box.width - w) / 2, y + (box.height - h) / 2, w, h);
    }
  }
  return { pixels: context.getImageData(0, 0, width, height), scale: SCALE };
}
