import { createRequire } from 'node:module';
import { chromium } from 'playwright-core';
import { register } from 'tsx/cjs/api';
import './end-with-parent.mjs';
import { findBrowser } from './browser.mjs';
import { exportWebApp } from './web-app.mjs';

/** The parts of every measurement in a browser: the app, a browser without a graphics card, and the operator. */
register();
const require = createRequire(import.meta.url);
export const { createOperator } = require('../../sandbox/operator');
export const { withApp } = require('../../sandbox/with-app');
export const { cityCenter } = require('../../sandbox/city');
export const { keepSignIn } = require('../../e2e/signed-in');

const executablePath = await findBrowser();
if (!executablePath) {
  console.log('No browser found to measure in. Name one in the variable CHROMIUM.');
  process.exit(1);
}
export const web = await exportWebApp();
export const browser = await chromium.launch({
  executablePath,
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'],
});
