import type { ComponentProps } from 'react';
import { TranslatedText } from '#/components/legacy/translated-text';
import { Figure, useTheme } from '#/design';
import { resolveInk } from '#/design/token-paths';
import { getFixedPrice } from '#/foundation/texts/prices';

interface FixedPriceProps extends Omit<ComponentProps<typeof Figure>, 'value'> {
  value?: number | null;
  currency?: string | null;
  /** Stands before amounts that aren't negative, such as a plus. */
  positiveValuePrefix?: string;
}

export const FixedPrice = ({ value, currency, positiveValuePrefix, ...props }: FixedPriceProps) => (
  <Figure {...props} value={getFixedPrice(value, currency, positiveValuePrefix)} />
);

/** Says that the price holds the tax, and where the operator's text has a place for it, how much. */
export function TaxTransparency({ value, currency }: { value: number; currency?: string | null }) {
  const theme = useTheme();
  return (
    <TranslatedText
      translationId="Payment.taxTransparency"
      style={[theme.typography.paragraph.xSmall, { color: resolveInk(theme, 'text.sub') }]}
      params={{ components: { tax_value: getFixedPrice(value, currency) } }}
    />
  );
}
