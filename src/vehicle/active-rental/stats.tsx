/*
 * Shows how long the shown ride has lasted and, where an estimate is to be shown, its price, and
 * announces the ride's phase for accessibility. Without a ride it draws nothing. The running time
 * sits in a child with a timer of its own, but the figure is worked out from the ride's start at
 * each render rather than counted up, so a late or missed tick doesn't make it drift.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Card, StyleSheet, Text, useStyles } from '#/design';
import { formatDuration, secondsElapsed } from '#/foundation/dates/time-spans';
import type { Rental } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { announce } from '#/platform/accessibility';
import { phaseOf } from '#/rental/ride-records';
import { useActiveRentalEstimatedPrice } from './estimated-price';
import { useShownRental } from './view';

/** How long the ride has lasted, and what it costs by now. */
export function ActiveRentalStats() {
  const styles = useStyles(sheet);
  const rental = useShownRental();
  const { showEstimatedPrice, price } = useActiveRentalEstimatedPrice(rental?.id);
  // The empty object lets `id` be read without a ride. The effect needs it above the early return,
  // since hooks have to run in the same order in each render.
  const { id } = rental ?? {};
  // Whatever isn't 'DRIVING' reads as parking. Without a ride this text goes unused, as the effect
  // checks the id first.
  const phase = strings(phaseOf(rental) === 'DRIVING' ? 'Map.driving' : 'Map.parking');
  // Depends on the id and the text, not on the ride object: a refreshed record in the same phase
  // stays silent, while a change from driving to parking is announced.
  useEffect(() => {
    if (id) announce(`${strings('VehicleSheets.stats.activeRental')}, ${phase}`);
  }, [id, phase]);
  if (!rental) return null;
  return (
    <Card variant="elevated">
      <Card.Content>
        <View style={[styles.row, !showEstimatedPrice && styles.centered]}>
          <View style={styles.side}>
            <Text variant="label.medium">{strings('VehicleSheets.stats.activeRental')}</Text>
            {showEstimatedPrice && (
              <Text variant="paragraph.medium" color="text.sub" style={styles.price}>
                {price}
              </Text>
            )}
          </View>
          <View style={styles.time}>
            <Text variant="paragraph.xSmall" color="text.sub">
              {strings('VehicleSheets.stats.timeElapsed')}
            </Text>
            <ElapsedTime rental={rental} />
          </View>
        </View>
      </Card.Content>
    </Card>
  );
}

/**
 * A ride without a start time gets a dash instead of a figure.
 */
const elapsed = ({ driveStartTime }: Rental) =>
  driveStartTime ? formatDuration(secondsElapsed(driveStartTime)) : strings('Map.dash');

/**
 * The time that the ride has lasted. It is a component of its own, so that a second changes nothing but these
 * figures.
 */
function ElapsedTime({ rental }: { rental: Rental }) {
  const styles = useStyles(sheet);
  // The count is never read. Raising it forces a render, in which `elapsed` works out the time
  // once more.
  const [, tick] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => tick((count) => count + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  return (
    <Text variant="title.h5" style={styles.figure}>
      {elapsed(rental)}
    </Text>
  );
}

/**
 * Tabular figures are all equally wide, so the texts don't jitter as their digits change.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing['3'] },
  centered: { alignItems: 'center' },
  side: { flexShrink: 1 },
  price: { fontWeight: '500', fontVariant: ['tabular-nums'] },
  time: { alignItems: 'flex-end' },
  figure: { fontVariant: ['tabular-nums'] },
}));
