import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { storeFile } from '../files';
import { setTransport } from './exchange';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/** Opens the app on a line on which more of a file leaves at these seconds, and the answer comes at another. */
function drawLine(moves: number[], answer = Number.POSITIVE_INFINITY) {
  class Line {
    upload = { onprogress() {} };
    status = 200;
    responseText = '{"id":7}';
    onload() {}
    onabort() {}
    open() {}
    setRequestHeader() {}
    abort() {
      this.onabort();
    }
    send() {
      for (const second of moves) setTimeout(() => this.upload.onprogress(), second * 1000);
      // An upload without an answer gets no timer at all, since `setTimeout` doesn't take an
      // infinite delay as "never".
      if (answer < Number.POSITIVE_INFINITY) setTimeout(() => this.onload(), answer * 1000);
    }
  }
  Object.assign(globalThis, { XMLHttpRequest: Line });
}

// Each progress allows a further wait as long as the upload has lasted so far, but at least 30
// seconds. With the last progress at 20, the end comes at 20 + 30 = 50. With progress at 60 the
// wait lasts until 120, so the answer at 100 is in time.
test.each([
  ['arrives on a slow line', [0, 20, 45, 60], 100, 'arrived', 100],
  ['is given up where the line swallows it', [0], undefined, 'failed', 30],
  ['is given up where the line dies on the way', [0, 10, 20], undefined, 'failed', 50],
])('a photo %s', async (_, moves, answer, ending, seconds) => {
  const app = await openSignedIn();
  await app.start();
  setTransport(null);
  drawLine(moves, answer);
  const outcome = { of: 'on its way' };
  const photo = { photoName: 'parking.jpg', type: 'image/jpeg', uri: 'data:image/jpeg;base64,AAAA' };
  storeFile(photo).then(
    () => Object.assign(outcome, { of: 'arrived' }),
    () => Object.assign(outcome, { of: 'failed' }),
  );
  // Looks 2 seconds before the expected end and, 4 seconds on, 2 seconds after it, so an end that
  // comes too early fails the test as well.
  await pass((seconds - 2) * 1000);
  expect(outcome.of).toBe('on its way');
  await pass(4000);
  expect(outcome.of).toBe(ending);
});
