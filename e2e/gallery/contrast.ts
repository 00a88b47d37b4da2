type Channels = [red: number, green: number, blue: number, alpha: number];

/** The least contrast that icons and large letters need; a hair less for rounding. */
const LEAST = 2.98;

const SHAPES = 'path, circle, line, rect, polygon, ellipse';
const SWITCHED_OFF = '[aria-disabled=true], [disabled], [data-testid=caption]';

const canvas = document.createElement('canvas').getContext('2d', { willReadFrequently: true });

/** The channels of a colour, however the browser writes it. */
function read(color: string): Channels {
  const numbers = /^rgba?\(([^)]*)\)$/
    .exec(color)?.[1]
    ?.split(/[ ,/]+/)
    .map(Number);
  if (numbers) return [numbers[0] ?? 0, numbers[1] ?? 0, numbers[2] ?? 0, numbers[3] ?? 1];
  if (!canvas || !color || color === 'none') return [0, 0, 0, 0];
  canvas.clearRect(0, 0, 1, 1);
  canvas.fillStyle = color;
  canvas.fillRect(0, 0, 1, 1);
  const [red = 0, green = 0, blue = 0, alpha = 0] = canvas.getImageData(0, 0, 1, 1).data;
  return [red, green, blue, alpha / 255];
}

const over = (top: Channels, below: Channels): Channels => {
  const mix = (index: 0 | 1 | 2) => top[index] * top[3] + below[index] * (1 - top[3]);
  return [mix(0), mix(1), mix(2), 1];
};

function luminance(color: Channels) {
  const [red = 0, green = 0, blue = 0] = color.slice(0, 3).map((channel) => {
    const share = channel / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(one: Channels, other: Channels) {
  const [darker = 0, lighter = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (lighter + 0.05) / (darker + 0.05);
}

/**
 * The opacities that are known already, since the same elements are asked for many times. They are forgotten with
 * each check.
 */
let opacities = new Map<Element, number>();

/** The opacity of an element, with all that fades the elements around it. */
function opacity(element: Element): number {
  const known = opacities.get(element);
  if (known !== undefined) return known;
  const around = element.parentElement ? opacity(element.parentElement) : 1;
  const all = around * Number(getComputedStyle(element).opacity);
  opacities.set(element, all);
  return all;
}

const isPicture = (element: Element) =>
  element.matches('img, canvas, video') || getComputedStyle(element).backgroundImage !== 'none';

/** What is drawn behind an element at a point, or nothing where that is a picture or the element is covered. */
function groundAt(element: Element, x: number, y: number): Channels | undefined {
  const stack = document.elementsFromPoint(x, y);
  const place = stack.indexOf(element);
  if (place < 0) return undefined;
  const layers: Channels[] = [];
  for (const [index, each] of stack.entries()) {
    const isOwn = element.contains(each);
    if (index < place && isOwn) continue;
    const [red, green, blue, alpha] = read(getComputedStyle(each).backgroundColor);
    const layer: Channels = [red, green, blue, alpha * opacity(each)];
    if (index < place && layer[3] > 0.02) return undefined;
    if (index < place) continue;
    if (isPicture(each)) return undefined;
    layers.push(layer);
    if (layer[3] > 0.99) break;
  }
  return layers.reduceRight<Channels>((below, layer) => over(layer, below), [255, 255, 255, 1]);
}

function inksOf(element: Element): { ink: string; box: DOMRect; name: string }[] {
  const style = getComputedStyle(element);
  if (element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement) {
    const ink = element.value ? style.color : getComputedStyle(element, '::placeholder').color;
    const name = element.value || element.placeholder;
    return name ? [{ ink, box: element.getBoundingClientRect(), name }] : [];
  }
  if (element instanceof SVGSVGElement) {
    return [...element.querySelectorAll(SHAPES)].map((shape) => {
      const { fill, stroke } = getComputedStyle(shape);
      return { ink: fill === 'none' ? stroke : fill, box: element.getBoundingClientRect(), name: 'an icon' };
    });
  }
  return [...element.childNodes]
    .filter((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim())
    .map((node) => {
      const range = document.createRange();
      range.selectNodeContents(node);
      return {
        ink: style.color,
        box: range.getClientRects()[0] ?? new DOMRect(),
        name: node.textContent ?? '',
      };
    });
}

/**
 * Finds texts and icons in sight that can't be told from what is behind them. Controls that are switched off may
 * be faint.
 */
export function findFaint(root: Element) {
  const found = new Set<string>();
  opacities = new Map();
  // Elements that let touches through are drawn all the same, and must be found at their point.
  const touchable = document.head.appendChild(document.createElement('style'));
  touchable.textContent = '* { pointer-events: auto !important }';
  for (const element of root.querySelectorAll('*:not(svg *)')) {
    if (element.closest(SWITCHED_OFF)) continue;
    const shown = opacity(element);
    if (shown < 0.05) continue;
    let best = 0;
    let told = '';
    for (const { ink, box, name } of inksOf(element)) {
      if (!box.width || !box.height) continue;
      const ground = groundAt(element, box.x + box.width / 2, box.y + box.height / 2);
      const [red, green, blue, alpha] = read(ink);
      if (!ground || alpha === 0) {
        best = 21;
        continue;
      }
      const value = contrast(over([red, green, blue, alpha * shown], ground), ground);
      if (value > best) best = value;
      told ||= `${name.slice(0, 40)}: ${ink} on rgb(${ground.slice(0, 3).map(Math.round)})`;
    }
    if (told && best < LEAST) found.add(`${best.toFixed(2)}  ${told}`);
  }
  touchable.remove();
  return [...found];
}
