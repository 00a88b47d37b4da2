/*
 * Offers a vehicle's insurance option as a row with name, description, price and a switch, and
 * turns the option's price phases into one text. ProtectionToggle keeps no state of its own: the
 * value comes in from the parent and each change goes out through onValueChange.
 * useInsurancePriceLabel returns a function rather than a text, because the option is handed in
 * only when the label is needed.
 */
import { useCallback } from 'react';
import { View } from 'react-native';
import { useSelectedVehicle } from '#/backend/queries';
import { shortTimeUnit, useGetGrossNetPrice } from '#/components/pricing';
import { Card, Icon, StyleSheet, Text, Toggle, useStyles } from '#/design';
import type { RentalAddition } from '#/foundation/records';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { collectInsurancePricePhases } from '#/rental-start/additions';
import { useInsuranceOption } from '#/rental-start/insurance';

/** The price of protection, "€0.10/min (driving) + €0.05/min (parking)", or nothing where it has none. */
export function useInsurancePriceLabel(vehicleId?: number) {
  const currency = useSelectedVehicle(vehicleId).data?.currency;
  const getPrice = useGetGrossNetPrice();
  // The returned function stays the same until the currency or getPrice changes, so callers can
  // list it as a dependency.
  return useCallback(
    (addition: RentalAddition) => {
      // Each phase becomes a text of its own, such as "€0.10/min (driving)". A phase with a
      // timeUnit takes the pricePerUnit wording, one without it the plain price wording.
      const texts = collectInsurancePricePhases(addition, getPrice).map(({ phase, amount, timeUnit }) =>
        strings('VehicleSheets.insurance.pricePhase', {
          price: stringsWithPrices(
            `VehicleSheets.insurance.${timeUnit ? 'pricePerUnit' : 'price'}`,
            currency,
            { price: amount },
            { timeUnit: shortTimeUnit(timeUnit) },
            2,
          ),
          phase: strings(`VehicleSheets.insurance.phase.${phase}`),
        }),
      );
      // This check must come before the reduce, which throws on an empty array when it has no
      // start value. A single phase passes through unchanged; with three, the first two are
      // combined and that result is then combined with the third.
      if (!texts.length) return;
      return texts.reduce((first, second) =>
        strings('VehicleSheets.insurance.priceCombination', { first, second }),
      );
    },
    [currency, getPrice],
  );
}

interface Props {
  vehicleId?: number;
  value: boolean;
  onValueChange(isOn: boolean): unknown;
}

/** Lets riders add the operator's protection. */
export function ProtectionToggle({ vehicleId, value, onValueChange }: Props) {
  const styles = useStyles(sheet);
  const { option } = useInsuranceOption(vehicleId);
  const getLabel = useInsurancePriceLabel(vehicleId);
  // This return has to stay below the hooks, since React needs the same hooks in the same order in
  // each render.
  if (!option) return null;
  // With || an empty name gives way to the code as well, where ?? would keep a blank title. The
  // title also labels the switch for screen readers.
  const title = option.name || option.code;
  const description = option.description ?? '';
  return (
    <Card.Footer style={styles.footer}>
      <View style={styles.row}>
        <View style={styles.left}>
          <View style={styles.badge}>
            <Icon name="Shield" size="5" color="icon.sub" />
          </View>
          <View style={styles.texts}>
            <Text variant="label.small">{title}</Text>
            <Text variant="paragraph.xSmall" color="text.sub">
              {strings('VehicleSheets.insurance.label', { description, price: getLabel(option) ?? '' })}
            </Text>
          </View>
        </View>
        <Toggle size={22} value={value} onValueChange={onValueChange} accessibilityLabel={title} />
      </View>
    </Card.Footer>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  footer: { paddingTop: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: spacing['3.5'],
    padding: spacing['4'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.white,
  },
  left: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  badge: {
    padding: spacing['2.5'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.round,
  },
  texts: { flex: 1, gap: spacing['1'] },
}));
