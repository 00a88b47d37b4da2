/*
 * Wraps the content of a page in one complete HTML document and answers the call with it. The
 * style sheet is written into each document, so a page needs no second request for it. The title
 * and content pass through `html`, while the style goes in by `raw`.
 */
import { html, raw } from 'hono/html';
import type { Call } from './http';

/**
 * Whatever `html` returns, taken from the function itself so that the type follows the library.
 * Content of this type goes into `page` as markup; a plain string in its place would be escaped
 * and shown as text.
 */
export type Markup = ReturnType<typeof html>;

/**
 * Goes in unescaped, so it must stay a constant without any value from a call. The dark scheme
 * swaps only the variables; buttons name their green outright, since their white text would stand
 * on the paler `--accent` there.
 */
const style = `
  :root { color-scheme: light dark; --ink: #14241f; --soft: #5d6f69; --line: #dbe4e0; --ground: #f6f9f8; --card: #fff; --accent: #0e7c66; }
  @media (prefers-color-scheme: dark) { :root { --ink: #e7efec; --soft: #9db0a9; --line: #2c3a35; --ground: #101815; --card: #18231f; --accent: #35b899; } }
  * { box-sizing: border-box; }
  body { margin: 0; font: 16px/1.5 system-ui, sans-serif; color: var(--ink); background: var(--ground); }
  main { max-width: 46rem; margin: 0 auto; padding: 1.25rem 1rem 4rem; }
  h1 { font-size: 1.5rem; line-height: 1.25; margin: 0 0 1rem; }
  nav { margin: 0 0 1.25rem; }
  summary { cursor: pointer; margin: 0 0 .5rem; }
  h2 { font-size: 1.1rem; margin: 0 0 .75rem; }
  a { color: var(--accent); }
  p { margin: 0 0 1rem; }
  section { background: var(--card); border: 1px solid var(--line); border-radius: 14px; padding: 1rem; margin: 0 0 1rem; }
  label { display: block; margin: 0 0 .75rem; }
  input, select, textarea { font: inherit; color: inherit; background: var(--ground); border: 1px solid var(--line); border-radius: 10px; padding: .6rem .75rem; width: 100%; }
  input[type=checkbox] { width: auto; }
  button, .button { font: inherit; font-weight: 600; display: inline-block; text-decoration: none; cursor: pointer; color: #fff; background: #0e7c66; border: 0; border-radius: 10px; padding: .6rem 1rem; margin: 0 .25rem .25rem 0; }
  button.quiet, .button.quiet { color: var(--ink); background: transparent; border: 1px solid var(--line); }
  small, .soft { color: var(--soft); }
  code { font-size: .9em; }
`;

/** A page that a rider opens from a mail or the app. Values put into `html` are escaped. */
export const page = (c: Call, title: string, content: Markup) =>
  c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${title}</title>
    <style>${raw(style)}</style>
  </head>
  <body><main>${content}</main></body>
</html>`);
