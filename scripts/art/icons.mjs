/**
 * Builds the icon font, its glyph configuration and the design system's icon names from the drawings:
 * `node scripts/art/icons.mjs`.
 *
 * A line of sources/icons/names.txt is a name, its code and the drawing taken from Remix Icon; without the
 * third word the drawing is our own. Operators' settings and shipped apps hold the names: keep them and
 * their codes, and give new ones the next free code.
 */
import { createHash } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import { outlineOf } from './outline.mjs';

const root = join(import.meta.dirname, '../..');
const sources = join(import.meta.dirname, 'sources/icons');
const read = (...path) => readFileSync(join(sources, ...path), 'utf8');

const EM = 1000;
const ASCENT = 850;
const GRID = 24;

/** The outline of a drawing. Those from Remix Icon are outlines already; ours are lines of the same weight. */
function drawingOf(name, taken) {
  if (!taken) return outlineOf(read('own', `${name}.svg`));
  return [...read('remix', `${taken}.svg`).matchAll(/ d="([^"]+)"/g)].map(([, d]) => d).join('');
}

const glyphs = read('names.txt')
  .trim()
  .split('\n')
  .map((line) => {
    const [name, code, taken] = line.split(' ');
    const path = svgpath(drawingOf(name, taken))
      .scale(EM / GRID)
      .abs()
      .round(0)
      .rel()
      .toString();
    return {
      uid: createHash('md5').update(name).digest('hex'),
      css: name,
      code: Number.parseInt(code, 16),
      src: 'custom_icons',
      selected: true,
      svg: { path, width: EM },
      search: [name],
    };
  });

const configuration = {
  name: '',
  css_prefix_text: 'icon-',
  css_use_suffix: false,
  hinting: true,
  units_per_em: EM,
  ascent: ASCENT,
  glyphs,
};

const letters = glyphs.map(({ css, code, svg }) => {
  const d = svgpath(svg.path).translate(0, -ASCENT).scale(1, -1).toString();
  return `<glyph glyph-name="${css}" unicode="&#${code};" horiz-adv-x="${EM}" d="${d}"/>`;
});
const font = svg2ttf(
  `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="RiderIcons" horiz-adv-x="${EM}">
    <font-face font-family="RiderIcons" units-per-em="${EM}" ascent="${ASCENT}" descent="${ASCENT - EM}"/>
    <missing-glyph horiz-adv-x="${EM}"/>${letters.join('')}
  </font></defs></svg>`,
  {
    copyright: 'Holds drawings of Remix Icon, Apache License 2.0',
    description: 'Icons of the rider app',
    url: 'https://remixicon.com',
    version: '1.0',
    // A fixed time, so that the same drawings give the same file.
    ts: 0,
  },
);

const written = (path, content) => {
  mkdirSync(join(root, path, '..'), { recursive: true });
  writeFileSync(join(root, path), content);
};
written('assets/icons/RiderIcons.ttf', Buffer.from(font.buffer));
const rows = glyphs.map((glyph) => `    ${JSON.stringify(glyph)}`).join(',\n');
written(
  'assets/icons/glyphs.json',
  `${JSON.stringify({ ...configuration, glyphs: [] }, null, 2).replace('[]', () => `[\n${rows}\n  ]`)}\n`,
);

const words = (name) => name.split(/[-_\s]+/).map((word) => word.charAt(0).toUpperCase() + word.slice(1));
const names = glyphs.map(({ css }) => `\n  | '${words(css).join('')}'`).sort();
written(
  'src/design/icons/names.ts',
  `/** Written by scripts/art/icons.mjs. */\nexport type IconName =${names.join('')};\n`,
);
console.log(`${glyphs.length} glyphs`);
