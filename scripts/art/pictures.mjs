/**
 * Draws the app's pictures: `node scripts/art/pictures.mjs [part of a path]`.
 *
 * A drawing lies in sources/pictures under the path that its picture has in the repository. `data-scales`
 * names the densities that it is wanted in. Within a drawing, `#name` is the drawing of that name in
 * sources/parts and `#icon-name` the icon font's glyph, both in `currentColor`.
 *
 * Those in sources/operator are drawn for each folder of tenants, in the colours and with the name of its tenant.ts.
 * `#mark` is the operator's sign, its mark.svg. All others belong to everybody and show nobody's sign or colour.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright-core';
import UPNG from 'upng-js';
import 'tsx/cjs';
import { findBrowser } from '../tools/browser.mjs';
import { families } from './families.mjs';

const { inkOn, labelOn } = createRequire(import.meta.url)('../../src/design/tokens/colors.ts');

const root = join(import.meta.dirname, '../..');
const sources = join(import.meta.dirname, 'sources');
const drawings = (folder) =>
  readdirSync(join(sources, folder), { recursive: true })
    .filter((path) => path.endsWith('.svg'))
    .map((path) => ({
      path: path.slice(0, -'.svg'.length),
      svg: readFileSync(join(sources, folder, path), 'utf8'),
    }));

const { glyphs } = JSON.parse(readFileSync(join(root, 'assets/icons/glyphs.json'), 'utf8'));
const symbol = (name, svg) => svg.replace('<svg ', `<symbol id="${name}" `).replace('</svg>', '</symbol>');
const parts = [
  ...drawings('parts').map(({ path, svg }) => symbol(path, svg)),
  ...glyphs.map(
    ({ css, svg }) =>
      `<symbol id="icon-${css}" viewBox="0 0 1000 1000"><path fill="currentColor" d="${svg.path}"/></symbol>`,
  ),
];
const font = readFileSync(join(sources, 'fonts/Nunito-ExtraBold.woff2')).toString('base64');
const surroundings = `
  <style>
    :root { --paint: #6F8496; --shade: #54687A }
    @font-face { font-family: Nunito; src: url(data:font/woff2;base64,${font}) }
    body { margin: 0 }
    svg { display: block; font-family: Nunito }
  </style>
  <svg width="0" height="0" style="position: absolute">${parts.join('')}</svg>`;

const all = [
  ...drawings('pictures'),
  ...drawings('operator').map(({ path, svg }) => ({ path: `operator/${path}`, svg })),
  ...families,
];
const isOperators = ({ path }) => path.startsWith('operator/');

/** The pictures that show an operator, as this one's. */
function picturesOf(folder) {
  const { name, colors, extra } = createRequire(import.meta.url)(`../../tenants/${folder}/tenant.ts`).default;
  const look = `
    <style>:root {
      --primary: ${colors.primary}; --on-primary: ${labelOn(colors.primary, '#FFFFFF')};
      --ground: ${extra.splash.background}; --on-ground: ${labelOn(extra.splash.background, '#FFFFFF')};
      --ink: ${inkOn('#FFFFFF', colors.primary)}; --shade: var(--primary);
      --paint: oklch(from var(--primary) calc(l + .11) calc(c + .025) h);
    }</style>
    <svg width="0" height="0" style="position: absolute">
      ${symbol('mark', readFileSync(join(root, 'tenants', folder, 'mark.svg'), 'utf8'))}
    </svg>`;
  return all.filter(isOperators).map(({ path, svg }) => ({
    path: path.replace('operator', `tenants/${folder}`),
    svg: svg.replaceAll('{{name}}', name),
    look,
  }));
}

const operators = readdirSync(join(root, 'tenants'), { withFileTypes: true }).filter((one) =>
  one.isDirectory(),
);
const pictures = [
  ...all.filter((picture) => !isOperators(picture)),
  ...operators.flatMap(({ name }) => picturesOf(name)),
].filter(({ path }) => path.includes(process.argv[2] ?? ''));

const executablePath = await findBrowser();
if (!executablePath) {
  console.error('No browser found to draw with. Install Chromium or Google Chrome, or name one in CHROMIUM.');
  process.exit(1);
}
const browser = await chromium.launch({ executablePath });
for (const density of [1, 2, 3]) {
  const page = await browser.newPage({ deviceScaleFactor: density });
  for (const { path, svg, look = '' } of pictures) {
    const number = (name) => Number(svg.match(new RegExp(`^<svg[^>]* ${name}="(\\d+)"`))?.[1]);
    const scales = svg.match(/data-scales="([^"]+)"/)?.[1] ?? '1';
    if (!scales.includes(density)) continue;
    await page.setContent(surroundings + look + svg);
    await page.evaluate(() => document.fonts.ready);
    // A long name is written smaller where the picture can't grow.
    await page.evaluate(() => {
      for (const text of document.querySelectorAll('[data-widest]')) {
        const part = Math.min(1, text.dataset.widest / text.getBBox().width);
        text.setAttribute('font-size', part * text.getAttribute('font-size'));
      }
    });
    // A picture that ends with a name is as wide as that.
    const end = await page.evaluate(() => {
      const last = document.querySelector('[data-last]')?.getBBox();
      return last && Math.ceil(last.x + last.width) + 2;
    });
    await page.setViewportSize({ width: end ?? number('width'), height: number('height') });
    const file = join(root, `${path}${density > 1 ? `@${density}x` : ''}.png`);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, small(await page.screenshot({ omitBackground: true })));
  }
}
await browser.close();
console.log(`${pictures.length} pictures`);

/** The picture in a smaller file: flat drawings need few colours, and shrink to a third. */
function small(png) {
  const picture = UPNG.decode(png);
  const reduced = Buffer.from(UPNG.encode(UPNG.toRGBA8(picture), picture.width, picture.height, 256));
  return reduced.length < png.length ? reduced : png;
}
