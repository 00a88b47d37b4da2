/*
 * Shows one insurance addition as a card that a rider can take or give back. It keeps no state:
 * the caller passes isSelected in and changes it in handleAdditionPressed, while SelectableCard
 * draws the frame, the tick and the band with the insured period.
 */
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { SelectableCard, selectableCardText as texts } from './selectable-card';

interface Props {
  addition: {
    name?: string;
    description?: string;
    pricingInformation?: { estimation?: { gross?: number; net?: number } | null } | null;
  };
  isSelected: boolean;
  handleAdditionPressed(): void;
  /** From when to when the rider is insured. */
  validForString?: string;
  currency?: string;
  showGrossPrice: boolean;
}

export function InsuranceAdditionCard({
  addition: { name, description, pricingInformation },
  isSelected,
  handleAdditionPressed,
  validForString,
  currency,
  showGrossPrice,
}: Props) {
  // Null or undefined at either level ends as a falsy estimation, and the price line is then left
  // out. showGrossPrice picks which amount is shown, never both.
  const estimation = pricingInformation?.estimation;
  return (
    <SelectableCard isSelected={isSelected} onPress={handleAdditionPressed} note={validForString}>
      <Text style={[texts.name, { color: ink() }]}>{name}</Text>
      {description ? <Text style={[texts.line, { color: ink() }]}>{description}</Text> : null}
      {estimation ? (
        <Text style={[texts.line, { color: ink() }]}>
          {stringsWithPrices(
            'Booking.insurance.total',
            currency,
            { amount: showGrossPrice ? estimation.gross : estimation.net },
            {},
            2,
          )}
        </Text>
      ) : null}
    </SelectableCard>
  );
}
