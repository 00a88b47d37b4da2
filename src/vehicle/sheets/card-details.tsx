/*
 * Shows a vehicle card in a sheet: its type as the title, then a row for each known detail and the
 * instructions at the end. The whole card arrives in the route params, so nothing is loaded here.
 * Details that are missing or empty are left out instead of leaving a blank row.
 */
import { View } from 'react-native';
import { BottomSheetTitle } from '#/components/bottom-sheet';
import { StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useSheetRouteParams } from '#/map/sheets';
import { getVehicleCardLabel } from '../card-labels';
import { TaskSheet } from './task-sheet';

/**
 * The order here is the order of the rows. Each name is both a property of the card and the end of
 * a text key, so a new one needs both.
 */
const fields = ['provider', 'cardNumber', 'pin'] as const;

/** All about a card that travels with the vehicle, for the pump or the barrier. */
export function VehicleCardDetailsSheet() {
  const styles = useStyles(sheet);
  const { card } = useSheetRouteParams('VehicleCardDetails');
  if (!card) return null;
  return (
    <TaskSheet minHeight={100}>
      <BottomSheetTitle variant="label.medium">{getVehicleCardLabel(card.type)}</BottomSheetTitle>
      {fields.map((field) =>
        card[field] ? (
          <View key={field} style={styles.row}>
            <Text variant="paragraph.small" color="text.soft">
              {strings(`VehicleSheets.vehicleCards.details.${field}`)}
            </Text>
            <Text variant="label.small" textAlign="right" style={styles.value}>
              {card[field]}
            </Text>
          </View>
        ) : null,
      )}
      {card.instructions ? (
        <View style={styles.instructions}>
          <Text variant="paragraph.small" color="text.soft">
            {strings('VehicleSheets.vehicleCards.details.instructions')}
          </Text>
          <Text variant="paragraph.small">{card.instructions}</Text>
        </View>
      ) : null}
    </TaskSheet>
  );
}

/**
 * Long values shrink and wrap beside their label instead of pushing it away, and tabular figures
 * give all digits the same width.
 */
const sheet = StyleSheet.create(({ colors, spacing }) => ({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: spacing['4'],
    paddingBottom: spacing['3'],
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.stroke.soft,
  },
  value: { flexShrink: 1, fontVariant: ['tabular-nums'] },
  instructions: { gap: spacing['1'] },
}));
