import type { Page } from 'playwright-core';
import type { Operator } from '../sandbox/operator';

export interface Scene {
  page: Page;
  /** This journey's own operator; `operator.control` has its levers. */
  operator: Operator;
  /** Opens the app, by a link when one is given, and waits until it shows anything. */
  open(link?: string): Promise<void>;
  /** Before `open`: the phone of a demo rider who signed in earlier, "demo" unless another is named. */
  signIn(name?: string): Promise<void>;
  /** Keeps a picture under e2e/screenshots. */
  picture(name: string): Promise<void>;
  /** Errors in the browser's console fail a journey, except those that it provokes. */
  expectErrors(message: RegExp): void;
}

interface JourneyOptions {
  /** The app's and the operator's time at the start; it runs on from there. */
  at?: string;
  /** Where the rider stands; null refuses to tell. The main square unless said. */
  position?: { latitude: number; longitude: number } | null;
  /** The phone's language, such as "de-AT". */
  locale?: string;
  vehicles?: number;
}

export interface Journey {
  name: string;
  options: JourneyOptions;
  run(scene: Scene): Promise<void>;
}

export const journeys: Journey[] = [];

/** What one rider does with the app in a browser, against an operator of its own. */
export function journey(name: string, run: Journey['run'], options: JourneyOptions = {}) {
  journeys.push({ name, run, options });
}

/** Waits for something that no element of the page shows, such as a call that reaches the operator. */
export async function until(what: string, isTrue: () => boolean, milliseconds = 15_000) {
  for (const end = Date.now() + milliseconds; !isTrue(); ) {
    if (Date.now() > end) throw new Error(`Waited in vain: ${what}`);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}
