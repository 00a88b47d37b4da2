import { isSignedIn, setAppState } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { setRegionInfo, startDispatchEveryMinutes } from '#/rental/actions';
import { center, openSignedIn, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'debug').mockImplementation();
  await uninstallApp();
});

/** A rider in mid-ride with the map open. Nobody touches the phone: whatever is asked, the app asks by itself. */
async function open() {
  const app = await openSignedIn(undefined, 'riding');
  await app.start();
  await pass(10_000);
  app.dispatch(setRegionInfo({ longitude: center[0], latitude: center[1], rad: 5 }));
  app.dispatch(startDispatchEveryMinutes());
  await pass(10_000);

  const asked = new Set<string>();
  /** Lets time pass while calls fail, and gives what the rider reads and closes. */
  const suffer = async (seconds: number, answer: () => Response, which = '') => {
    const read: string[] = [];
    app.intercept(async ({ method, url }) => {
      const call = `${method} ${new URL(url).pathname}`;
      asked.add(call);
      return call.endsWith(which) ? answer() : undefined;
    });
    for (let second = 0; second < seconds; second += 5) {
      await pass(5000);
      for (let alert = openAlert(); alert; alert = openAlert()) {
        read.push(`${alert.message}`);
        pressAlertButton('OK');
      }
    }
    return read;
  };
  /** What the app does when the rider looks at the phone again. */
  const comeBack = () => {
    for (const state of ['background', 'active']) app.dispatch(setAppState(state));
    app.dispatch(isSignedIn({ firstOpen: true }));
  };
  return { asked, suffer, comeBack };
}

const refusal = (status: number, userMessage: string) => () => Response.json({ userMessage }, { status });

test.each([
  ['is too busy', () => new Response('<html>', { status: 503 }), 1],
  ['says when it will be back', refusal(500, 'Back in a minute.'), 1],
  ['is gone', () => Response.error(), 0],
])('a rider whose operator %s reads that once, not for each call', async (_, answer, times) => {
  const { suffer, comeBack } = await open();
  const read = await suffer(300, answer);
  comeBack();
  expect([...read, ...(await suffer(300, answer))]).toHaveLength(times);
});

test('of a call that the app makes by itself, a refusal is told once at most', async () => {
  const { asked, suffer, comeBack } = await open();
  comeBack();
  await suffer(60, refusal(409, ''), 'none');
  const nagging: Record<string, number> = {};
  for (const call of [...asked]) {
    comeBack();
    const { length } = await suffer(90, refusal(409, `No ${call}.`), call);
    if (length > 1) nagging[call] = length;
  }
  expect(nagging).toEqual({});
  expect(asked.size).toBeGreaterThan(15);
});
