import type { ReactNode } from 'react';
import type { TextProps } from './text';

/**
 * How pieces of a text are found and drawn. Members that aren't about finding are properties of the piece's
 * own text.
 */
export interface ParseRule extends Omit<TextProps, 'children' | 'ref' | 'onPress' | 'onLongPress'> {
  /** What to look for; needed unless `type` names a rule that has a pattern. */
  pattern?: RegExp;
  type?: keyof typeof DEFAULT_PARSE_SHAPE;
  renderText?(text: string, match: RegExpMatchArray): ReactNode;
  /** Shows what the first pair of brackets in the pattern found, not the whole. */
  displayCaptureGroup?: boolean;
  /** At most so many pieces are found in the whole text. */
  nonExhaustiveModeMaxMatchCount?: number;
  onPress?(text: string, offset: number): void;
  onLongPress?(text: string, offset: number): void;
}

export interface TextPiece extends Omit<TextProps, 'ref'> {
  children: ReactNode;
}

export const DEFAULT_PARSE_SHAPE = {
  /** How operators mark the small print of a price. */
  small: { pattern: /<small>(.*?)<\/small>/, displayCaptureGroup: true },
};

/** One piece that a rule has found, at `offset` in the text that was searched. */
export function getMatchedPart(
  rule: ParseRule,
  text: string,
  match: RegExpMatchArray,
  offset: number,
): TextPiece {
  const { type, pattern, renderText, displayCaptureGroup, nonExhaustiveModeMaxMatchCount, ...props } = rule;
  const own = Object.entries(props).map(([name, value]) => [
    name,
    typeof value === 'function' ? () => (value as (...args: unknown[]) => unknown)(text, offset) : value,
  ]);
  const shown = displayCaptureGroup ? (match[1] ?? text) : text;
  return { ...Object.fromEntries(own), children: renderText ? renderText(text, match) : shown };
}

/** Cuts a text where the rules find something. What one rule has found, the next ones leave alone. */
export function extractParsedText(text: string, rules: ParseRule[]): TextPiece[] {
  let pieces: (string | TextPiece)[] = [text];
  for (const ownRule of rules) {
    const rule: ParseRule = { ...(ownRule.type && DEFAULT_PARSE_SHAPE[ownRule.type]), ...ownRule };
    const { pattern, nonExhaustiveModeMaxMatchCount: limit = 0 } = rule;
    if (!pattern) continue;
    const everywhere = new RegExp(pattern, pattern.flags.replace('g', '').concat('g'));
    let left = Number.isInteger(limit) && limit > 0 ? limit : Number.POSITIVE_INFINITY;
    pieces = pieces.flatMap((piece) => {
      if (typeof piece !== 'string') return piece;
      const found: typeof pieces = [];
      let end = 0;
      for (const match of piece.matchAll(everywhere)) {
        const [whole] = match;
        // A pattern such as /\d*/ also finds nothing at all, between any two letters.
        if (!whole) continue;
        if (left === 0) break;
        left -= 1;
        found.push(piece.slice(end, match.index), getMatchedPart(rule, whole, match, match.index));
        end = match.index + whole.length;
      }
      return [...found, piece.slice(end)];
    });
  }
  return pieces
    .map((piece) => (typeof piece === 'string' ? { children: piece } : piece))
    .filter(({ children }) => children !== '');
}
