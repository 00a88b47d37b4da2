/**
 * Draws the pictures that an operator's asset server would hold: `node sandbox/pictures/draw.mjs`.
 * They are kept beside this file, so nobody needs a browser to run the operator.
 */
import { mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

/**
 * Paths start from the script's own folder, so the pictures land there whatever the working
 * directory is.
 */
const here = dirname(fileURLToPath(import.meta.url));

/**
 * Widths count in units of the 24 by 24 field. A pin enlarges its glyph 3.17 times, so the usual
 * 1.8 ends up about 5.7 wide there.
 */
const line = (path, width = 1.8) =>
  `<path d="${path}" fill="none" stroke="#fff" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
const wheel = (x, y, r) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="#fff" stroke-width="1.8"/>`;
/**
 * SVG places text by its baseline, so the baseline is pushed 0.36 of the size below the middle to
 * centre a capital: size 17 gives y = 18.12.
 */
const letter = (text, size = 15) =>
  `<text x="12" y="${12 + size * 0.36}" font-family="DejaVu Sans" font-weight="bold" font-size="${size}" text-anchor="middle" fill="#fff">${text}</text>`;

/** On a field of 24 by 24. */
const glyphs = {
  Kickscooter: wheel(5.5, 18.5, 2) + wheel(18.5, 18.5, 2) + line('M7.8 18.5H14l2.6-3M18 16.3 15.3 5H11.5'),
  Scooter:
    wheel(5.5, 17.5, 2.6) +
    wheel(18.5, 17.5, 2.6) +
    line('M8.3 17.5h5.2c0-3 1.4-4.4 3.6-5L15 5.5h-2.4M4 13.2c1.6-1.8 4-2.2 8.4-2M5.2 10.6h5.6'),
  Car:
    line('M3.5 17v-4.2l2-1 1.8-4.1c.3-.7.8-1 1.6-1h6.2c.8 0 1.3.3 1.6 1l1.8 4.1 2 1V17') +
    line('M5.8 11.8h12.4M9.4 17h5.2') +
    wheel(7, 17, 2) +
    wheel(17, 17, 2),
  Bike:
    wheel(5.5, 16.5, 3.6) +
    wheel(18.5, 16.5, 3.6) +
    line('M5.5 16.5 9 9.3h6.3l3.2 7.2M9 9.3l3 7.2H5.5M12 16.5l3.3-7.2-.8-2.6h2.4M7.6 7.6h2.8', 1.6),
  Station: letter('P', 17),
  Docking: line('M7 20V5h7.5M14.5 5v15M4.5 20h15M10.7 9v4M10.7 16.5v.1', 2),
  flag: line('M7 20V4.5h10.5l-2.6 3.8 2.6 3.8H7', 2),
  gift: line(
    'M4.5 9.5h15v3.4h-15zM6 13v7h12v-7M12 9.5V20M12 9.5C7.5 9.5 7 5 9.3 5 11.2 5 12 9.5 12 9.5S12.8 5 14.7 5C17 5 16.5 9.5 12 9.5',
  ),
  bolt: line('M13 3.5 6.5 13.3H12L11 20.5l6.5-9.8H12z'),
  cup: line(
    'M5.5 8.5h10v6.2c0 2.4-1.3 3.8-3.4 3.8H8.9c-2.1 0-3.4-1.4-3.4-3.8zM15.5 10h1.7c3 0 3 4.8 0 4.8h-1.7M8.6 3.5v2.2M12.4 3.5v2.2',
  ),
  wrench: line(
    'M18.8 7.4a4.3 4.3 0 0 1-5.9 5.3l-5.5 5.5a1.9 1.9 0 0 1-2.7-2.7l5.5-5.5a4.3 4.3 0 0 1 5.3-5.9l-2.6 2.6.5 2.3 2.3.5z',
  ),
  star: line('m12 4.2 2.4 4.9 5.4.8-3.9 3.8.9 5.4-4.8-2.6-4.8 2.6.9-5.4-3.9-3.8 5.4-.8z'),
};

/**
 * Starts at the tip (60, 146), climbs to the left edge, arcs over the top with radius 50 and
 * returns. The head is centred on (60, 58), and so is the glyph, whose 24 units become about 76
 * and run from 22 to 98 across. The outline's stroke adds 3.5 on the outside, which still fits
 * into 120 by 150.
 */
const drop = 'M60 146C38 118 10 96 10 58a50 50 0 0 1 100 0c0 38-28 60-50 88z';

/** A pin of 120 by 150 whose tip stands on the place. */
const pin = (glyph, { fill, ring = '#fff', badge = '' }) => `
  <path d="${drop}" fill="${fill}" stroke="${ring}" stroke-width="7" stroke-linejoin="round"/>
  <g transform="translate(22 20) scale(3.17)">${glyphs[glyph]}</g>${badge}`;

/**
 * With half its stroke the circle reaches x = 118.5 and y = 1.5, just inside the pin's box; a
 * larger radius would be cut off.
 */
const badge = (text, fill) => `
  <circle cx="96" cy="24" r="20" fill="${fill}" stroke="#fff" stroke-width="5"/>
  <text x="96" y="33" font-family="DejaVu Sans" font-weight="bold" font-size="26" text-anchor="middle" fill="#fff">${text}</text>`;

const GREEN = '#0E7C66';
const DARK = '#0B1B2A';
/**
 * Each key becomes a file name and each value the look given to pin, where a missing ring is white
 * and a missing badge draws nothing. The badges are made as this table is read, so badge must be
 * defined above it.
 */
const states = {
  default: { fill: GREEN },
  active: { fill: DARK, ring: '#4DDCFB' },
  reserved: { fill: '#E08A00' },
  selected: { fill: DARK },
  closed: { fill: '#8A9691' },
  reward: { fill: GREEN, badge: badge('★', '#B7791F') },
  'reward-active': { fill: DARK, badge: badge('★', '#B7791F') },
  promotion: { fill: GREEN, badge: badge('%', '#C2255C') },
  'promotion-active': { fill: DARK, badge: badge('%', '#C2255C') },
};

/**
 * Filled by the calls below and drawn in one go at the end, so an add after the drawing loop would
 * have no effect.
 */
const pictures = [];
/**
 * Width and height are the pixels of the file, box the units of the drawing. They are equal unless
 * told: 240 by 300 with a box of 120 by 150 draws everything at double size.
 */
const add = (name, width, height, content, box = [width, height]) =>
  pictures.push({
    name,
    width,
    height,
    svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${box.join(' ')}">${content}</svg>`,
  });
/**
 * Serves both as the size in pixels, when spread, and as the drawing box.
 */
const PIN = [120, 150];

// Five folders with nine states and a start flag each make 50 pictures. A folder's name is also
// its key in glyphs; a name without a glyph would put the word "undefined" into the SVG.
for (const folder of ['Scooter', 'Kickscooter', 'Car', 'Bike', 'Docking']) {
  for (const [state, look] of Object.entries(states)) {
    add(`map_pins/${folder}/${state}`, ...PIN, pin(folder, look), PIN);
  }
  // The flag looks the same for each folder, but is written once per folder under that folder's
  // path.
  add(`map_pins/${folder}/startLocation`, ...PIN, pin('flag', { fill: '#2B6CB0' }), PIN);
}
// The map draws these at half the size of the others.
for (const state of ['default', 'active', 'selected', 'closed']) {
  // Twice the pixels for the same box, so at half size these pins come out as large as the others.
  add(`map_pins/Station/${state}`, 240, 300, pin('Station', states[state]), PIN);
}
// The same look as the default state, under a second name.
add('map_pins/Station/station', 240, 300, pin('Station', states.default), PIN);
add('map_pins/reward-station', ...PIN, pin('gift', { fill: '#B7791F' }), PIN);

// And these at nearly their own.
const place = (name, glyph, fill) => add(`map_pins/poi_icons/${name}`, 44, 55, pin(glyph, { fill }), PIN);
place('poi_universal', 'star', '#5B4B8A');
place('POI_cafe', 'cup', '#8A5A2B');
place('POI_repair', 'wrench', '#44607A');
place('POI_15', 'bolt', '#2B6CB0');
// The charger's bolt again, in the grey of the closed state.
place('charger_unavailable', 'bolt', '#8A9691');

/** Side views for the sheets, on 480 by 300. */
const tyre = (x, y, r) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="#22302B"/><circle cx="${x}" cy="${y}" r="${r * 0.55}" fill="#C9D3CF"/><circle cx="${x}" cy="${y}" r="${r * 0.16}" fill="#22302B"/>`;
/**
 * The dark ring is 9 wide and centred on r, so the wheel reaches 4.5 beyond it: at r = 60 it ends
 * at 64.5, with the pale rim at 52.
 */
const spokes = (x, y, r) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="#22302B" stroke-width="9"/><circle cx="${x}" cy="${y}" r="${r - 8}" fill="none" stroke="#C9D3CF" stroke-width="3"/><circle cx="${x}" cy="${y}" r="6" fill="#22302B"/>`;
const tube = (path, color = GREEN, width = 12) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
/**
 * The wheels of the views below end between y = 258 and 262.5, close to the middle of this
 * ellipse; a new vehicle should stand there too.
 */
const shade = '<ellipse cx="240" cy="262" rx="190" ry="12" fill="#22302B" opacity=".12"/>';

/**
 * Later parts cover earlier ones. The kickscooter's wheels come last and hide the ends of its
 * board, while the bike's come first so that the frame lies over them. Each key becomes a file
 * name.
 */
const views = {
  kickscooter:
    tube('M150 226h150l34-38', GREEN, 16) +
    tube('M338 226 306 60', '#33443E', 13) +
    tube('M270 58h62', '#22302B', 11) +
    `<rect x="150" y="210" width="150" height="12" rx="6" fill="#33443E"/>` +
    tyre(138, 232, 28) +
    tyre(344, 232, 28),
  moped:
    `<path d="M96 200c6-46 46-66 110-64l40 6 22 54h28c2-44 22-62 46-68l-26-62h18l44 104c14 4 22 14 24 30H150z" fill="${GREEN}"/>` +
    `<rect x="112" y="116" width="128" height="22" rx="11" fill="#22302B"/>` +
    `<rect x="74" y="74" width="72" height="46" rx="9" fill="#F2F6F4" stroke="${GREEN}" stroke-width="6"/>` +
    tube('M300 66h34', '#22302B', 12) +
    `<circle cx="344" cy="92" r="11" fill="#FFE9A8"/>` +
    tyre(142, 218, 40) +
    tyre(374, 218, 40),
  bike:
    spokes(134, 198, 60) +
    spokes(350, 198, 60) +
    tube('M134 198 196 104h112l42 94M196 104l46 94H134M242 198l66-94') +
    tube('M308 104l-10-34h34', '#22302B', 10) +
    tube('M190 104l-6-22M160 82h50', '#22302B', 12) +
    tube('M242 198l16 22h16', '#22302B', 7),
  cargo:
    spokes(106, 204, 54) +
    spokes(396, 212, 42) +
    tube('M106 204 160 112h58l40 100h100M160 112l40 92h-94M218 112l-8-32h32') +
    tube('M132 90h50', '#22302B', 12) +
    `<path d="M246 118h134l-14 84H262z" fill="#B98A55" stroke="#8A5A2B" stroke-width="5" stroke-linejoin="round"/>`,
  car:
    `<path d="M52 216c-8-38 4-58 44-66l44-8 46-48c8-8 18-12 30-12h86c14 0 24 4 32 14l44 48 30 6c22 4 32 18 32 40v26z" fill="${GREEN}"/>` +
    `<path d="M160 142 198 104c4-4 10-6 16-6h28v44zM256 98h44c8 0 14 2 18 8l32 36h-94z" fill="#D8ECF2"/>` +
    `<rect x="52" y="178" width="30" height="14" rx="7" fill="#E5484D"/><rect x="410" y="168" width="30" height="14" rx="7" fill="#FFE9A8"/>` +
    tyre(134, 220, 38) +
    tyre(362, 220, 38),
  van:
    `<path d="M44 220V84c0-14 8-22 22-22h240c14 0 24 6 32 18l42 62 42 12c14 4 20 14 20 28v38z" fill="${GREEN}"/>` +
    `<path d="M286 86h20c8 0 12 2 16 8l32 48h-68z" fill="#D8ECF2"/>` +
    tube('M260 74v134M64 150h176', '#0A5F4E', 4) +
    `<rect x="424" y="176" width="20" height="14" rx="7" fill="#FFE9A8"/>` +
    tyre(118, 224, 36) +
    tyre(362, 224, 36),
};
// The shadow goes first so that it lies under the vehicle.
for (const [name, view] of Object.entries(views)) add(`vehicles/${name}`, 480, 300, shade + view);

/**
 * playwright-core brings no browser along, so one must be installed at this path or named in
 * CHROMIUM.
 */
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
const page = await browser.newPage();
// One page serves for all pictures, so they have to be drawn one after another.
for (const { name, width, height, svg } of pictures) {
  const path = join(here, `${name}.png`);
  // Names contain folders, which may not exist yet; with recursive, an existing folder is no
  // error.
  mkdirSync(dirname(path), { recursive: true });
  // A screenshot covers the viewport, so this decides the size of the PNG.
  await page.setViewportSize({ width, height });
  // Without the zero margin and the block display, the browser's default spacing would shift the
  // picture out of the viewport.
  await page.setContent(
    `<body style="margin:0">${svg.replace('<svg ', '<svg style="display:block" ')}</body>`,
  );
  // Leaves the area around the drawing transparent instead of white.
  await page.screenshot({ path, omitBackground: true });
}
// An open browser would keep the script from ending.
await browser.close();
console.log(`${pictures.length} pictures`);
