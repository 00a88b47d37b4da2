import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { register } from 'tsx/cjs/api';
import type { JourneyOptions } from './stage';

// This package of the operator's map calls its plain script a module, which Playwright by itself takes at its word.
const unregister = register();
require('@maplibre/geojson-vt');
unregister();

export default defineConfig<JourneyOptions>({
  testMatch: '*.journey.ts',
  outputDir: '../.local/journeys',
  fullyParallel: true,
  // The map is drawn without a graphics card, so a journey keeps nearly a core busy by itself.
  workers: Number(process.env.JOURNEY_WORKERS) || Math.max(1, Math.floor(availableParallelism() * 0.75)),
  // Side by side, journeys can outlast each other's patience. Only one that also fails alone counts.
  retries: 1,
  retryStrategy: 'isolated',
  timeout: 180_000,
  expect: { timeout: 20_000 },
  reporter: './reporter.ts',
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'en-GB',
    timezoneId: 'Europe/Vienna',
    // Sliding sheets are drawn picture by picture without a graphics card: half of a journey's work.
    contextOptions: { reducedMotion: 'reduce' },
    actionTimeout: 45_000,
    navigationTimeout: 45_000,
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: process.env.CHROMIUM,
      // These options draw the map without a graphics card.
      args: [
        '--use-angle=swiftshader',
        '--enable-unsafe-swiftshader',
        '--ignore-gpu-blocklist',
        '--no-sandbox',
        // A journey is over before machine code that is made to be fast pays: without it, a sixth less work.
        '--js-flags=--no-maglev --no-turbofan',
        // A page that is put together without the graphics card's detour takes a fifth less work. But after the
        // camera, pictures lack the map, so this is for runs whose pictures nobody looks at.
        ...(process.env.JOURNEYS_IN_HASTE ? ['--disable-gpu-compositing'] : []),
      ],
    },
  },
});
