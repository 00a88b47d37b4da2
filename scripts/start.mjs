import { networkInterfaces } from 'node:os';
import './tools/end-with-parent.mjs';
import { installPackages } from './tools/install.mjs';
import { operatorAddresses } from './tools/operator.mjs';
import { answerOf, freePort } from './tools/ports.mjs';
import { start } from './tools/processes.mjs';

const phone = ['android', 'ios'].find((platform) => process.argv.includes(`--${platform}`));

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
  start('tsx', ['sandbox/serve.ts', '--port', port, '--web', bundler], { onOutput }),
  start('expo', ['start', '--offline', '--port', bundlerPort], {
    onOutput,
    env: operatorAddresses(),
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
await answer.arrayBuffer();
ready = true;

const network = Object.values(networkInterfaces())
  .flat()
  .find(({ family, internal }) => family === 'IPv4' && !internal)?.address;
const inNetwork = network && `http://${network}:${port}`;

console.log(`
  Open            ${page}
  Sign in with    demo@fernwick.example, password ${process.env.OPERATOR_DEMO_PASSWORD ?? 'Fernwick-1'}
                  (menu button, "Or connect using a social account", "Sign in with Email")
  Control page    ${page}/control   (sent codes and mails, settings, time, failures)
                  It has no login, and everybody in your network can open it.
  On a phone      ${inNetwork ? `${inNetwork} in its browser` : 'join a network first'}, or as an app: connect it and run
                  npm start -- --android   (or --ios; needs Android Studio or Xcode)

  Ready after ${((Date.now() - began) / 1000).toFixed(1)} s. Ctrl-C ends both.
`);

if (phone) {
  start('expo', [`run:${phone}`, '--device', '--no-bundler', '--port', bundlerPort], {
    onOutput,
    env: operatorAddresses(inNetwork ?? page),
  });
}
