/**
 * Draws the app's pictures: `node scripts/art/pictures.mjs [part of a path]`.
 *
 * A drawing lies in sources/pictures under the path that its picture has in the repository. `data-scales`
 * names the densities that it is wanted in. Within a drawing, `#name` is the drawing of that name in
 * sources/parts and `#icon-name` the icon font's glyph, both in `currentColor`.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright-core';
import UPNG from 'upng-js';
import { families } from './families.mjs';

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
const parts = [
  ...drawings('parts').map(({ path, svg }) =>
    svg.replace('<svg ', `<symbol id="${path}" `).replace('</svg>', '</symbol>'),
  ),
  ...glyphs.map(
    ({ css, svg }) =>
      `<symbol id="icon-${css}" viewBox="0 0 1000 1000"><path fill="currentColor" d="${svg.path}"/></symbol>`,
  ),
];
const font = readFileSync(join(sources, 'fonts/Nunito-ExtraBold.woff2')).toString('base64');
const surroundings = `
  <style>
    @font-face { font-family: Nunito; src: url(data:font/woff2;base64,${font}) }
    body { margin: 0 }
    svg { display: block; font-family: Nunito }
  </style>
  <svg width="0" height="0" style="position: absolute">${parts.join('')}</svg>`;

const pictures = [...drawings('pictures'), ...families].filter(({ path }) =>
  path.includes(process.argv[2] ?? ''),
);

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
for (const density of [1, 2, 3]) {
  const page = await browser.newPage({ deviceScaleFactor: density });
  for (const { path, svg } of pictures) {
    const number = (name) => Number(svg.match(new RegExp(`^<svg[^>]* ${name}="(\\d+)"`))?.[1]);
    const scales = svg.match(/data-scales="([^"]+)"/)?.[1] ?? '1';
    if (!scales.includes(density)) continue;
    await page.setViewportSize({ width: number('width'), height: number('height') });
    await page.setContent(surroundings + svg);
    await page.evaluate(() => document.fonts.ready);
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
