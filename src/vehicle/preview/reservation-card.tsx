/*
 * Shows a reserved vehicle's code beside the time left of the hold, and under them a button for
 * more time where an extension is possible. The reservation comes from useActiveReservation, the
 * running clock from useReservationCountdown and the extension from useExtendReservation. The card
 * itself keeps no timer and ends nothing when the time is up.
 */
import { View } from 'react-native';
import { Button, Card, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { useActiveReservation } from '#/map/sheets';
import { useExtendReservation } from '../extend-reservation';
import { useReservationCountdown } from '../reservation-countdown';
import { ActiveReservationTestID } from '../reservation-test-ids';

/** The card that tells how long the vehicle still waits for the rider. */
export function ActiveReservationCard() {
  const styles = useStyles(sheet);
  const { reservation } = useActiveReservation();
  const { canExtend, extend } = useExtendReservation();
  // The reservation can be missing while the card is drawn. The empty object then leaves all three
  // undefined, and the card falls back to an empty code and "00:00".
  const { endTime, startTime, vehicle } = reservation ?? {};
  // Stays undefined as long as there is no endTime; otherwise its state changes each second and
  // redraws this card.
  const left = useReservationCountdown({ endTime, startTime });
  return (
    <Card variant="elevated">
      <View style={[styles.row, styles.summary]}>
        <View style={styles.texts}>
          <Text variant="label.medium">{strings('VehicleSheets.reservation.reserved')}</Text>
          <Text variant="paragraph.xSmall" color="text.soft">
            {strings('VehicleSheets.reservation.readyToStart', { code: vehicle?.code ?? '' })}
          </Text>
        </View>
        <View style={styles.time}>
          <Text variant="paragraph.xSmall" color="text.soft">
            {strings('VehicleSheets.reservation.reservationExpiresIn')}
          </Text>
          <Text variant="label.large" style={styles.figure} testID={ActiveReservationTestID.countdown}>
            {left ?? '00:00'}
          </Text>
        </View>
      </View>
      {canExtend && (
        <View style={[styles.row, styles.actions]}>
          <Text variant="paragraph.small" style={styles.texts}>
            {strings('VehicleSheets.reservation.needMoreTime')}
          </Text>
          <Button
            title={strings('VehicleSheets.reservation.add')}
            size="xSmall"
            fullWidth={false}
            onPress={extend}
            style={styles.button}
            testID={ActiveReservationTestID.addTimeButton}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * The tabular digits of `figure` all have one width, so the countdown doesn't shift as it goes
 * from, say, 11:11 to 11:10. `texts` may shrink, which lets a long translation wrap instead of
 * pushing the time or the button out of the row.
 */
const sheet = StyleSheet.create(({ colors, spacing }) => ({
  row: { flexDirection: 'row', justifyContent: 'space-between', padding: spacing['4'] },
  summary: { alignItems: 'flex-start', gap: spacing['4'] },
  actions: {
    alignItems: 'center',
    gap: spacing['2'],
    borderTopWidth: 1,
    borderTopColor: colors.stroke.soft,
  },
  texts: { flexShrink: 1, gap: spacing['1'] },
  time: { alignItems: 'flex-end', gap: spacing['1'] },
  figure: { fontVariant: ['tabular-nums'] },
  button: { alignSelf: 'center' },
}));
