/**
 * Draws the map's icons into sprite.png, sprite@2x.png and sprite.json.
 * Run it after changing an icon: node sandbox/city/sprite/draw.mjs
 */
import { writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

/**
 * The keys are the groups that each icon names as its first item. A group without a colour here
 * would put the word undefined into the disc's fill.
 */
const colors = {
  travel: '#3F78A8',
  culture: '#8468A8',
  food: '#C0803A',
  health: '#C75450',
  leisure: '#3F9278',
  work: '#66788A',
};

const line = (d, width = 1.7) =>
  `<path d="${d}" fill="none" stroke="#fff" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
/**
 * With the evenodd rule an inner outline becomes a hole whichever way it is drawn, so the windows
 * of the train show the colour of the disc.
 */
const shape = (d) => `<path d="${d}" fill="#fff" fill-rule="evenodd"/>`;

/** The icons, each drawn on a disc of 24 by 24. */
const icons = {
  rail: [
    'travel',
    shape(
      'M8.5 5.5h7A1.8 1.8 0 0 1 17.300 7.300v6.400a1.800 1.800 0 0 1-1.800 1.800h-7a1.800 1.800 0 0 1-1.800-1.800V7.300A1.800 1.800 0 0 1 8.500 5.500zM8.300 7.400v3.400h7.400V7.400zM9.300 12.200a.9.9 0 1 0 .01 0zM14.700 12.200a.9.9 0 1 0 .01 0z',
    ) + line('M9 16.600l-1.500 2M15 16.600l1.500 2', 1.4),
  ],
  ferry: [
    'travel',
    shape('M10.600 5h2.800v2h2.700v3.200l2.400.8-1.700 4.600H7.200L5.500 11l2.400-.8V7h2.700z') +
      line('M5.800 17.800q1.550 1.300 3.100 0t3.100 0 3.100 0 3.100 0', 1.3),
  ],
  townhall: [
    'culture',
    shape(
      'M12 5l6 3.300v1.200H6V8.300zM7 10.700h1.900v4.600H7zM11.050 10.700h1.900v4.600h-1.900zM15.100 10.700H17v4.600h-1.900zM6 16.300h12v1.900H6z',
    ),
  ],
  museum: [
    'culture',
    shape(
      'M12 5l6 3.300v1.200H6V8.300zM7 10.700h1.900v4.600H7zM11.050 10.700h1.900v4.600h-1.900zM15.100 10.700H17v4.600h-1.900zM6 16.300h12v1.900H6z',
    ),
  ],
  theatre: [
    'culture',
    shape(
      'M6.500 6.500q5.500 2 11 0v5.500c0 3.500-2.500 5.800-5.500 6.800-3-1-5.500-3.300-5.500-6.800zM9.200 10.200a1 .9 0 1 0 .01 0zM14.800 10.200a1 .9 0 1 0 .01 0zM8.900 13.300q3.100 1.200 6.200 0-.8 2.900-3.100 2.900t-3.100-2.900z',
    ),
  ],
  castle: [
    'culture',
    shape(
      'M6.500 6h2v1.700h1.700V6h3.600v1.700h1.700V6h2v4.500h-1.300v7.300h-2.700v-2.900a1.500 1.500 0 0 0-3 0v2.900H7.800v-7.300H6.500z',
    ),
  ],
  library: [
    'culture',
    shape(
      'M5.500 7.200q3.300-1 5.900.7v9.300q-2.600-1.600-5.900-.7zM18.500 7.200q-3.300-1-5.900.7v9.300q2.600-1.600 5.900-.7z',
    ),
  ],
  market: [
    'food',
    shape(
      'M6.800 6h10.400l1.500 4a1.700 1.700 0 0 1-3.300.3 1.700 1.700 0 0 1-3.400 0 1.700 1.700 0 0 1-3.400 0 1.700 1.700 0 0 1-3.300-.3zM7.300 12.800h9.400v5H7.300z',
    ),
  ],
  cafe: [
    'food',
    shape('M6.500 8h9.300v5.400a3 3 0 0 1-3 3H9.500a3 3 0 0 1-3-3z') +
      line('M16 9.300h.8a1.800 1.800 0 0 1 0 3.800H16M6.800 18.200h8.800', 1.4),
  ],
  pool: [
    'leisure',
    line(
      'M5.500 11.500q1.600-1.500 3.250 0t3.250 0 3.250 0 3.250 0M5.500 15.300q1.600-1.500 3.250 0t3.250 0 3.250 0 3.250 0',
    ) + shape('M14.500 6a1.600 1.600 0 1 0 .01 0z'),
  ],
  stadium: [
    'leisure',
    line(
      'M5.500 10.500a6.500 3.500 0 1 0 13 0 6.500 3.500 0 1 0-13 0M5.500 10.500v3.200q0 3.600 6.500 3.600t6.500-3.600v-3.200',
      1.5,
    ),
  ],
  lighthouse: [
    'leisure',
    shape('M10.300 9.500h3.400l1.100 8.700H9.200zM10.300 6.200L12 4.800l1.700 1.400v2.400h-3.400z') +
      line('M8.300 7.200l-2.600-.8M15.700 7.200l2.600-.8', 1.3),
  ],
  repair: [
    'work',
    shape(
      'M16.900 6.200a3.700 3.700 0 0 0-4.800 4.700l-5.400 5.300a1.200 1.200 0 0 0 0 1.700 1.200 1.200 0 0 0 1.700 0l5.300-5.400a3.700 3.700 0 0 0 4.700-4.800l-2.200 2.200-1.900-.4-.4-1.900z',
    ),
  ],
  hospital: ['health', shape('M10.200 6h3.600v4.200H18v3.600h-4.200V18h-3.600v-4.200H6v-3.600h4.200z')],
  university: [
    'culture',
    shape(
      'M12 6l7.500 3.500-7.500 3.500-7.500-3.500zM7.700 12.200l4.300 2 4.300-2v3q-1.700 2-4.300 2t-4.300-2z',
    ),
  ],
};

/**
 * The radius of 11 plus half the stroke reaches 11.6 of the 12 available, so the white rim is not
 * cut off at the edge of the 24 by 24 box.
 */
const disc = ([group, glyph]) =>
  `<circle cx="12" cy="12" r="11" fill="${colors[group]}" stroke="#fff" stroke-width="1.200"/>${glyph}`;
const pin = `<path d="M18 44C13 35 4 28 4 17a14 14 0 0 1 28 0c0 11-9 18-14 27z" fill="#16324A" stroke="#fff" stroke-width="2"/><circle cx="18" cy="17" r="5.500" fill="#fff"/>`;

/**
 * The order here decides the place in the sheet. Fifteen icons and the pin make 16 pictures, which
 * fill two rows of eight.
 */
const pictures = [
  ...Object.entries(icons).map(([name, icon]) => ({ name, width: 24, height: 24, drawing: disc(icon) })),
  { name: 'selectPin', width: 36, height: 46, drawing: pin },
];

/**
 * A cell must stay larger than the largest picture. The pin of 36 by 46 leaves 4 points beside it
 * and 2 below, which keeps neighbours from bleeding into each other when the map scales them.
 */
const COLUMN = 40;
const ROW = 48;
const COLUMNS = 8;
const width = COLUMN * COLUMNS;
const height = ROW * Math.ceil(pictures.length / COLUMNS);
/**
 * The pin has index 15, so it lands in column 7 of row 1, at x 280 and y 48.
 */
const placed = pictures.map((picture, i) => ({
  ...picture,
  x: (i % COLUMNS) * COLUMN,
  y: Math.floor(i / COLUMNS) * ROW,
}));

const folder = dirname(fileURLToPath(import.meta.url));
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
for (const [pixelRatio, suffix] of [
  [1, ''],
  [2, '@2x'],
]) {
  // The viewport stays at 320 by 96 for both sheets. The scale factor alone turns the second one
  // into an image of 640 by 192, drawn sharp from the same vectors.
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: pixelRatio });
  // Each picture is an svg of its own, so its coordinates start at 0 and anything outside its box
  // is clipped.
  const drawings = placed.map(
    ({ x, y, width, height, drawing }) =>
      `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`,
  );
  // Without the zero margin the browser's default one would shift every picture away from the
  // place written in the JSON.
  await page.setContent(
    `<body style="margin:0"><svg width="${width}" height="${height}" style="display:block">${drawings.join('')}</svg>`,
  );
  // Leaving out the white page background keeps the area around the discs and the pin transparent.
  await page.screenshot({ path: join(folder, `sprite${suffix}.png`), omitBackground: true });
  const places = placed.map(({ name, x, y, width, height }) => [
    name,
    {
      x: x * pixelRatio,
      y: y * pixelRatio,
      width: width * pixelRatio,
      height: height * pixelRatio,
      pixelRatio,
    },
  ]);
  writeFileSync(
    join(folder, `sprite${suffix}.json`),
    `${JSON.stringify(Object.fromEntries(places), null, 2)}\n`,
  );
}
await browser.close();
