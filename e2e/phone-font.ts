import { readFileSync } from 'node:fs';
import type { BrowserContext } from 'playwright-core';

const files = [400, 500, 600, 700].map((weight) => {
  const path = require.resolve(`@fontsource/roboto/files/roboto-latin-${weight}-normal.woff2`);
  return { weight, data: readFileSync(path).toString('base64') };
});

/** Pictures show the letters of a phone, whatever fonts this machine has. */
export const withPhoneFont = (context: BrowserContext) =>
  context.addInitScript((faces) => {
    for (const { weight, data } of faces) {
      const face = new FontFace('Roboto', `url(data:font/woff2;base64,${data})`, { weight: String(weight) });
      document.fonts.add(face);
      face.load().catch(() => {});
    }
  }, files);
