import { createServer } from 'node:net';

const isFree = (port) =>
  new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(false));
    server.listen(port, '0.0.0.0', () => server.close(() => resolve(true)));
  });

/** The port itself, or the next one that nobody holds. */
export async function freePort(port) {
  for (let next = port; next < port + 100; next += 1) if (await isFree(next)) return next;
  throw new Error(`No free port from ${port} on`);
}

/** Resolves with the answer as soon as the address gives one. */
export async function answerOf(address, { seconds = 120, isOver = () => false } = {}) {
  const end = Date.now() + seconds * 1000;
  while (Date.now() < end && !isOver()) {
    try {
      const answer = await fetch(address);
      if (answer.ok) return answer;
    } catch {
      // The address gives no answer yet.
    }
    await new Promise((resolve) => setTimeout(resolve, 150));
  }
  return null;
}
