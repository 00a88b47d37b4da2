/**
 * Draws the letters that the phones' map engine asks a server for; browsers draw their own. Run it on a
 * machine with the Liberation fonts: node sandbox/city/fonts/draw.mjs
 */
import { writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';
import { build } from 'esbuild';
import { chromium } from 'playwright-core';

/**
 * Output lands beside the script, whatever directory it is started from.
 */
const folder = dirname(fileURLToPath(import.meta.url));
const cuts = { regular: ['500', 'normal'], bold: ['700', 'normal'], italic: ['400', 'italic'] };

/**
 * Bundles the glyph drawer into one script kept in memory. Its exports hang on the global
 * `letters`, which is how the page code below can reach `letters.default`.
 */
const { outputFiles } = await build({
  stdin: { contents: "export { default } from '@mapbox/tiny-sdf'", resolveDir: folder },
  bundle: true,
  write: false,
  format: 'iife',
  globalName: 'letters',
});

/**
 * Writes a whole number as a protobuf varint: seven bits per byte, lowest first, with the top bit
 * set while more follow. 300 becomes [172, 2].
 */
const number = (value) => {
  const bytes = [];
  for (let rest = value; ; rest >>>= 7) {
    if (rest < 128) return [...bytes, rest];
    bytes.push((rest & 127) | 128);
  }
};
/**
 * Zigzag coding keeps small negative numbers short: 3 becomes 6 and -3 becomes 5.
 */
const signed = (value) => number(value < 0 ? -2 * value - 1 : 2 * value);
const field = (place, value) => [...number(place << 3), ...value];
const block = (place, bytes) => [...number((place << 3) | 2), ...number(bytes.length), ...bytes];
const text = (value) => [...Buffer.from(value)];

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
const page = await browser.newPage();
await page.addScriptTag({ content: outputFiles[0].text });
for (const [name, [fontWeight, fontStyle]] of Object.entries(cuts)) {
  // The callback runs inside the browser page and cannot see this module's variables, so the font
  // settings travel in as its argument.
  const glyphs = await page.evaluate(
    (look) => {
      const pen = new letters.default({ fontSize: 24, buffer: 3, radius: 8, cutoff: 0.25, ...look });
      // Codes 32 to 255 without the control codes 127 to 159, which leaves 191 characters.
      const codes = Array.from({ length: 224 }, (_, i) => i + 32).filter((code) => code < 127 || code > 159);
      return codes.map((code) => {
        const { data, ...size } = pen.draw(String.fromCodePoint(code));
        return { code, data: [...data], ...size };
      });
    },
    { fontFamily: 'Liberation Sans, sans-serif', fontWeight, fontStyle },
  );
  // A glyph with no width or height is written without a bitmap but keeps its advance, so text
  // still spaces correctly.
  const stack = glyphs.flatMap(({ code, data, glyphWidth, glyphHeight, glyphLeft, glyphTop, glyphAdvance }) =>
    block(3, [
      ...field(1, number(code)),
      ...(glyphWidth && glyphHeight ? block(2, data) : []),
      ...field(3, number(glyphWidth)),
      ...field(4, number(glyphHeight)),
      ...field(5, signed(glyphLeft)),
      // The top of a letter is counted from above the line, as font servers do.
      ...field(6, signed(glyphTop - 27)),
      ...field(7, number(Math.round(glyphAdvance))),
    ]),
  );
  const letters = block(1, [...block(1, text(name)), ...block(2, text('0-255')), ...stack]);
  writeFileSync(join(folder, `${name}.pbf.gz`), gzipSync(Buffer.from(letters), { level: 9 }));
}
await browser.close();
