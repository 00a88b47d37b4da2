import type { WebViewProps } from './types';

/** The script that runs in every page that the view loads, also in those that the first page leads to. */
export function injectedScript({ script = '', handOver }: Pick<WebViewProps, 'script' | 'handOver'>): string {
  if (!handOver) return `${script};true;`;
  const { name, value, origin } = handOver;
  // "<" and the two line ends could end the script early.
  const text = (part: unknown) =>
    JSON.stringify(part).replace(
      /[<\u2028\u2029]/g,
      (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`,
    );
  return `if (location.origin === ${text(origin)}) window[${text(name)}] = ${text(value)};${script};true;`;
}
