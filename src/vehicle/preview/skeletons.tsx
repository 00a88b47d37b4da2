/*
 * Draws the placeholders for a vehicle that is loading, one for the sheet's content and one for
 * its buttons. Each is a single shimmering Skeleton with one loading label for screen readers, and
 * takes no props. The styles and BUTTON are read only at render time, so they can stand below the
 * components.
 */
import { View } from 'react-native';
import { Card, Skeleton, StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';

/** Grey shapes for a vehicle that is being loaded: picture and names, chips, cards. */
export function VehiclePreviewSheetSkeleton() {
  const styles = useStyles(sheet);
  // The chips' widths double as their React keys, so they have to differ from one another. The
  // text widths in the cards are shares of the column beside the 48-point square, so they follow
  // the width of the sheet.
  return (
    <Skeleton animation="shimmer" accessibilityLabel={strings('Button.loading')} style={styles.skeleton}>
      <View style={styles.header}>
        <Skeleton.Box width={120} height={72} borderRadius="sm" />
        <View style={styles.names}>
          <Skeleton.Text variant="label.large" width={112} />
          <Skeleton.Text variant="label.small" width={144} />
        </View>
      </View>
      <View style={styles.chips}>
        {[96, 72, 84].map((width) => (
          <Skeleton.Box key={width} width={width} height={24} />
        ))}
      </View>
      {[0, 1, 2].map((card) => (
        <Card key={card} variant="elevated">
          <Card.Content style={styles.card}>
            <Skeleton.Box width={48} height={48} borderRadius="md" />
            <View style={styles.texts}>
              <Skeleton.Text variant="paragraph.medium" width="70%" />
              <Skeleton.Text variant="paragraph.xSmall" width="45%" />
            </View>
          </Card.Content>
        </Card>
      ))}
    </Skeleton>
  );
}

/** Grey shapes for the two buttons at the foot of the sheet. */
export function VehicleActionsSkeleton() {
  const styles = useStyles(sheet);
  return (
    <Skeleton animation="shimmer" accessibilityLabel={strings('Button.loading')}>
      <View style={styles.actions}>
        <Skeleton.Box height={BUTTON} style={styles.lesser} />
        <Skeleton.Box height={BUTTON} style={styles.main} />
      </View>
    </Skeleton>
  );
}

const BUTTON = 40;

/**
 * `lesser` and `main` divide what the gap leaves of the row as 0.3 to 1: of 260 points, 0.3 / 1.3
 * gives 60 to the first and 1 / 1.3 gives 200 to the second.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  skeleton: { gap: spacing['3'] },
  header: { flexDirection: 'row', gap: spacing['1'] },
  names: { justifyContent: 'center', gap: spacing['0.5'] },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['1'] },
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  texts: { flex: 1, gap: spacing['0.5'] },
  actions: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  lesser: { flex: 0.3 },
  main: { flex: 1 },
}));
