import { useMemo } from 'react';
import { ParsedText, type TextProps } from '#/design';

type Props = TextProps & {
  /** Look of the small print; without it, that of the text around it. */
  parseSm?: Pick<TextProps, 'color' | 'variant' | 'fontWeight'>;
};

/** A price whose units are in small print. */
export function PricingSmallParsedText({ parseSm, ...props }: Props) {
  const { color, variant, fontWeight } = parseSm ?? {};
  const parse = useMemo(() => {
    const look = Object.entries({ color, variant, fontWeight }).filter(([, value]) => value !== undefined);
    return [{ type: 'small' as const, displayCaptureGroup: true, ...Object.fromEntries(look) }];
  }, [color, variant, fontWeight]);
  return <ParsedText {...props} parse={parse} />;
}
