/*
 * Runs the operator as a program of its own in front of a pretended development server, and checks
 * which requests are answered, passed on or refused. That server notes each path in `asked` and
 * the page in `origin`, so a test sees both what the caller got and what came through. Two
 * programs run for all the tests: `closed`, started without options, and `opened` with
 * `--network`. The server must be listening before they start, because they are given its port.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { createServer, request, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';

/**
 * The first IPv4 address by which other machines reach this one; undefined without a network, and
 * then the last test is skipped.
 */
const ownAddress = Object.values(networkInterfaces())
  .flat()
  .find((one) => one?.family === 'IPv4' && !one.internal)?.address;

/** What the development server was asked; it answers everything. */
const asked: string[] = [];
/** The page for which it was asked last, as browsers say it of fonts. It refuses those that it doesn't know. */
let origin: string | undefined;
let bundler: Server;
const programs: ChildProcess[] = [];

/** Starts the operator as `npm start` does, and gives its port. */
const start = (...options: string[]) =>
  new Promise<number>((resolve, reject) => {
    const web = `http://127.0.0.1:${(bundler.address() as AddressInfo).port}`;
    // Port 0 lets the system choose a free one, so the two programs don't collide; the number is
    // read from what the program prints.
    const args = ['--import', 'tsx', 'sandbox/serve.ts', '--port', '0', '--web', web, ...options];
    const program = spawn(process.execPath, args);
    programs.push(program);
    program.stdout.on('data', (text) => resolve(Number(/localhost:(\d+)/.exec(text)?.[1])));
    // Output on stderr before the port is known fails the start. Later output changes nothing,
    // since a promise settles only once.
    program.stderr.on('data', (text) => reject(new Error(String(text))));
  });

let closed: number;
let opened: number;
beforeAll(async () => {
  bundler = createServer((call, answer) => {
    asked.push(call.url ?? '');
    origin = call.headers.origin;
    // Repeats the path in the answer, so a test can tell from the text which path was passed on.
    answer.setHeader('content-type', 'text/plain').end(`bundler ${call.url}`);
  }).on('upgrade', (call, socket) => {
    asked.push(call.url ?? '');
    // Just enough of a handshake for the caller to see an upgrade; no message ever follows.
    socket.end('HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n');
  });
  await new Promise<void>((resolve) => bundler.listen(0, '127.0.0.1', resolve));
  [closed, opened] = await Promise.all([start(), start('--network')]);
});
afterAll(() => {
  for (const program of programs) program.kill('SIGKILL');
  // `close` alone waits for connections that are still open, such as those kept alive.
  bundler.closeAllConnections();
  bundler.close();
});
beforeEach(() => {
  // Empties the array in place, because the server goes on adding to this same one.
  asked.length = 0;
});

/** The answer's status and text, or what became of the connection. */
const call = (path: string, headers: Record<string, string> = {}, port = closed, hostname = '127.0.0.1') =>
  new Promise<string>((resolve) => {
    // Without an agent each call opens a connection of its own, so none is reused after a refusal.
    const sent = request({ hostname, port, path, headers, agent: false }, (answer) => {
      let text = `${answer.statusCode} `;
      answer.on('data', (part) => {
        text += part;
      });
      answer.on('end', () => resolve(text));
    });
    sent.on('upgrade', (_, socket) => {
      socket.destroy();
      resolve('connected');
    });
    // An error becomes the result instead of a failure, so a test can look for ECONNREFUSED in it.
    sent.on('error', ({ message }) => resolve(message));
    sent.end();
  });

test.each([
  ['/', '/'],
  ['/promotions?from=mail', '/'],
  ['/index.bundle?platform=web', '/index.bundle?platform=web'],
  ['/assets/?unstable_path=.%2Fassets', '/assets/?unstable_path=.%2Fassets'],
  // Tools of the machine's owner: what is connected, and "open this here".
  ['/json/list', '/'],
  ['/_expo/open', '/'],
  ['/open-stack-frame', '/'],
])('of the development server, %s gets %s', async (path, passedOn) => {
  // Paths that are not passed on as they are get the page at `/`, still with status 200; a query
  // such as `?from=mail` is dropped with them.
  expect(await call(path)).toBe(`200 bundler ${passedOn}`);
  expect(asked).toEqual([passedOn]);
});

test('fonts reach the page at whatever address it was opened, and no foreign one', async () => {
  await call('/assets/icons.ttf', { host: '192.0.2.2:4400', origin: 'http://192.0.2.2:4400' });
  // An origin that matches the host is the page itself, and it is taken out, since the development
  // server refuses pages that it doesn't know. A foreign one stays in, so that it can be refused
  // there.
  expect(origin).toBeUndefined();
  await call('/assets/icons.ttf', { host: '192.0.2.2:4400', origin: 'https://elsewhere.example' });
  expect(origin).toBe('https://elsewhere.example');
});

const upgrade = { connection: 'Upgrade', upgrade: 'websocket' };

test('the connection that tells of changed files is passed on, the debugger is not, nor a foreign page', async () => {
  expect(await call('/hot', { ...upgrade, host: 'localhost:1', origin: 'http://localhost:1' })).toBe(
    'connected',
  );
  // The path alone decides here, as no origin is sent.
  expect(await call('/inspector/debug', upgrade)).not.toBe('connected');
  expect(await call('/hot', { ...upgrade, origin: 'https://elsewhere.example' })).not.toBe('connected');
  // Pages that a browser keeps apart, such as a file's, name no origin.
  expect(await call('/hot', { ...upgrade, origin: 'null' })).not.toBe('connected');
  expect(await call('/hot', { ...upgrade, host: 'elsewhere.example' })).not.toBe('connected');
  // Of the five attempts only the first reached the development server. The call after this shows
  // that the program still runs after the refusals.
  expect(asked).toEqual(['/hot']);
  expect(await call('/')).toMatch(/^200/);
});

test('a name that somebody points at this machine gets no answer', async () => {
  expect(await call('/control', { host: 'localhost:4400' })).toMatch(/^200/);
  expect(await call('/control', { host: '[::1]:4400' })).toMatch(/^200/);
  // Two of these begin like a local name, so the whole host must be compared and not just its
  // start.
  for (const host of [
    'elsewhere.example:4400',
    'localhost.elsewhere.example',
    '127.0.0.1.elsewhere.example',
  ]) {
    // 421 means that the request came to the wrong server. It has to hold for the operator's own
    // page and for the paths that are passed on.
    expect(await call('/control', { host })).toMatch(/^421/);
    expect(await call('/index.bundle', { host })).toMatch(/^421/);
  }
});

// A machine without a network has no other address to try.
(ownAddress ? test : test.skip)('only with "network" do other machines get an answer', async () => {
  // Without the option the program listens only on the machine itself, so the connection fails
  // before any request is read.
  expect(await call('/control', {}, closed, ownAddress)).toContain('ECONNREFUSED');
  expect(await call('/control', {}, opened, ownAddress)).toMatch(/^200/);
  expect(await call('/', {}, opened, ownAddress)).toBe('200 bundler /');
  // Opening the network doesn't widen the paths: the tools still give way to the page, and a
  // foreign host name is still turned away.
  expect(await call('/json/list', {}, opened, ownAddress)).toBe('200 bundler /');
  expect(await call('/control', { host: 'elsewhere.example' }, opened, ownAddress)).toMatch(/^421/);
});
