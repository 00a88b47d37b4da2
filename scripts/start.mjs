import { networkInterfaces } from 'node:os';
import './tools/end-with-parent.mjs';
import { installPackages } from './tools/install.mjs';
import { operatorAddresses } from './tools/operator.mjs';
import { answerOf, freePort } from './tools/ports.mjs';
import { start } from './tools/processes.mjs';

const phone = ['android', 'ios'].find((platform) => process.argv.includes(`--${platform}`));
const isOpen = !!phone || process.argv.includes('--network');

await installPackages();
const began = Date.now();
console.log('Starting the operator and the app …');

const port = await freePort(4400);
const bundlerPort = await freePort(8081);
const bundler = `http://localhost:${bundlerPort}`;
const page = `http://localhost:${port}`;

let log = '';
let ready = false;
const onOutput = (text) => {
  if (ready) process.stdout.write(text);
  else log += text;
};
const programs = [
  start('tsx', ['sandbox/serve.ts', '--port', port, '--web', bundler, ...(isOpen ? ['--network'] : [])], {
    onOutput,
  }),
  start('expo', ['start', '--localhost', '--port', bundlerPort], {
    onOutput,
    env: { ...operatorAddresses(), EXPO_OFFLINE: '1' },
  }),
];

function giveUp(reason) {
  console.error(`${log}\n${reason}`);
  process.exit(1);
}
for (const { ended } of programs) ended.then(() => giveUp('One of the two programs ended.'));

// The page alone says little: the app is there once its program is.
const html = await (await answerOf(page))?.text();
const script = html?.match(/<script src="([^"]+)"/)?.[1].replaceAll('&amp;', '&');
const answer = script && (await fetch(page + script));
if (!answer?.ok)
  giveUp(`The app doesn't answer on ${page}.\n${(await answer?.text())?.slice(0, 2000) ?? ''}`);
// The program fetches the rest of itself as it runs. Whoever opens the first map would wait while that is bundled.
const parts = (await answer.text()).matchAll(/"(\/[^"\s]+\.bundle\?[^"\s]+&runModule=false)"/g);
for (const [, part] of parts) await (await fetch(page + part)).arrayBuffer();
ready = true;

const address = Object.values(networkInterfaces())
  .flat()
  .find(({ family, internal }) => family === 'IPv4' && !internal)?.address;
const inNetwork = isOpen && address ? `http://${address}:${port}` : page;
const [tenant] = await (await fetch(`${page}/control/api/tenants`)).json();
const [rider] = await (await fetch(`${page}/control/api/tenants/${tenant.uuid}/riders`)).json();

console.log(`
  Open            ${page}
  Sign in with    ${rider.customer.email}, password ${process.env.OPERATOR_DEMO_PASSWORD ?? 'Fernwick-1'}
                  (menu button, "Or connect using a social account", "Sign in with Email")
  Control page    ${page}/control   (sent codes and mails, settings, time, failures)
  On a phone      ${
    isOpen
      ? `${address ? `${inNetwork} in its browser` : 'join a network first'}
                  Everybody in your network can open that, and the control page has no login.`
      : `npm start -- --network lets phones in your network open it in their browser,
                  npm start -- --android (or --ios) puts it on a connected one as an app.`
  }

  Ready after ${((Date.now() - began) / 1000).toFixed(1)} s. Ctrl-C ends both.
`);

if (phone) {
  // The phone gets the program from the operator's address, too. Expo sees that the port is taken, and starts no
  // second server.
  start('expo', [`run:${phone}`, '--device', '--port', port], {
    onOutput,
    env: operatorAddresses(inNetwork),
  });
}
