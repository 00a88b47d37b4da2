/*
 * Runs the generated script in a bare `node:vm` context and reads back what it left there.
 */
import { runInNewContext } from 'node:vm';
import { injectedScript } from './injected-script';

const run = (script: string, origin: string) => {
  const page: Record<string, unknown> = { location: { origin } };
  // `window` is the context's own global object, so whatever the script puts on `window` shows up
  // on the returned page.
  page.window = page;
  runInNewContext(script, page);
  return page;
};

test('a value reaches the pages of its origin whole, and no other page', () => {
  const value = { accessToken: 'secret "quoted" \u2028</script>' };
  const script = injectedScript({
    script: 'window.ran = true',
    handOver: { name: 'riderSession', value, origin: 'https://portal.example' },
  });
  expect(script).not.toContain('</script>');
  expect(run(script, 'https://portal.example')).toMatchObject({ riderSession: value, ran: true });
  // This origin starts with the permitted one, so a comparison by prefix would wrongly hand the
  // value over.
  const elsewhere = run(script, 'https://portal.example.evil.example');
  expect(elsewhere.riderSession).toBeUndefined();
  expect(elsewhere.ran).toBe(true);
});
