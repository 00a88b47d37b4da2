import { readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import type { BrowserContext } from '@playwright/test';

const ROBOTO = dirname(require.resolve('@fontsource-variable/roboto/package.json'));
const PATH = '/phone-fonts/';

interface Face {
  file: string;
  unicodeRange: string;
}

/** The files of a font, each with the letters of one script. */
function facesOf(family: string, only?: string): Face[] {
  const folder = join(ROBOTO, '..', family);
  const scripts: Record<string, string> = JSON.parse(readFileSync(join(folder, 'unicode.json'), 'utf8'));
  return Object.entries(scripts)
    .filter(([script]) => !only || script === only)
    .map(([script, unicodeRange]) => ({
      file: join(folder, 'files', `${family}-${script}-wght-normal.woff2`),
      unicodeRange,
    }));
}

const faces = [
  ...facesOf('roboto'),
  ...facesOf('noto-sans-arabic', 'arabic'),
  ...facesOf('noto-sans-hebrew', 'hebrew'),
  ...facesOf('noto-sans-georgian', 'georgian'),
];

/** Answers what `wearPhoneFonts` makes pages ask for. */
export function serveFont(request: Request) {
  const { pathname } = new URL(request.url);
  const face = pathname.startsWith(PATH) && faces.find(({ file }) => basename(file) === basename(pathname));
  return face ? new Response(readFileSync(face.file), { headers: { 'content-type': 'font/woff2' } }) : null;
}

/** Makes pages look as on an Android phone, whatever fonts this machine has. */
export const wearPhoneFonts = (context: BrowserContext) =>
  context.addInitScript(
    (fonts) => {
      for (const [path, unicodeRange] of fonts)
        document.fonts.add(
          new FontFace('Roboto', `url(${path})`, { unicodeRange, weight: '100 900', display: 'block' }),
        );
    },
    faces.map(({ file, unicodeRange }) => [PATH + basename(file), unicodeRange] as const),
  );
