import { stripVTControlCharacters } from 'node:util';
import type { Reporter, Suite, TestCase, TestResult } from '@playwright/test/reporter';

/** Writes one line for each journey as it ends, and a last one that `npm test` counts by. */
export default class JourneyReporter implements Reporter {
  private all?: Suite;

  onBegin(_: unknown, all: Suite) {
    this.all = all;
  }

  onStdOut(text: string | Buffer) {
    process.stdout.write(text);
  }

  // This hears of what stands in the way of every journey, such as a file that can't be loaded.
  onError({ message, stack }: { message?: string; stack?: string }) {
    console.log(stack ?? message);
  }

  onTestEnd({ title }: TestCase, { status, duration, retry, errors, attachments }: TestResult) {
    const isPassed = status === 'passed';
    const again = retry ? '  (once more, alone)' : '';
    console.log(`${isPassed ? '✓' : '✗'} ${title}  ${(duration / 1000).toFixed(1)} s${again}`);
    for (const { message, stack } of errors) console.log(stripVTControlCharacters(`${stack ?? message}`));
    const trace = attachments.find(({ name }) => name === 'trace')?.path;
    if (trace && !isPassed) console.log(`Watch it: npx playwright show-trace ${trace}`);
  }

  onEnd() {
    const journeys = this.all?.allTests() ?? [];
    if (!journeys.length) return;
    const passed = journeys.filter((journey) => journey.ok()).length;
    console.log(`${passed} passed, ${journeys.length - passed} failed`);
  }
}
