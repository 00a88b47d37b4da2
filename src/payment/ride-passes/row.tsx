/*
 * Draws one pass as a card that opens the pass's own screen. The predicates from pass.ts choose
 * where a press leads and which parts appear: the badges, the border's colour, and the bar with
 * what is left. No timer runs here, so the time left is that of the last render.
 */
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ProgressBar, Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, labelOn } from '#/design/tokens/colors';
import { useAppNavigation } from '#/foundation/navigation';
import { operatorStrings, strings, type TextKey } from '#/foundation/texts/translations';
import type { RidePass } from '../products/packages';
import {
  benefitsOf,
  formatTimeLeft,
  isRunning,
  isUsable,
  isUsedUp,
  ridesLeftOf,
  timeLeftOf,
  validityOf,
} from './pass';
import { PassPrice } from './price';
import { RidePassesTestID } from './test-ids';

/** A pass with its price. One that the rider holds also tells what is left of it. */
export function RidePassItem({ ridePass }: { ridePass: RidePass }) {
  const navigation = useAppNavigation();
  const { BLACK, DANGER, GRAY_700, SUCCESS, WHITE } = Colors.colors;
  const { name, description, highlight, isActive } = ridePass;
  const benefits = benefitsOf(ridePass);
  // Steers the target, the border and the test ID together, so a card with the SUCCESS border
  // leads to the summary. A used up pass isn't usable: it shows its badge and its validity, but a
  // press leads to the plan, where it can be bought again. A cancelled one leads there too,
  // without badge or validity.
  const canUse = isUsable(ridePass);
  // The card's ground is the palette's WHITE, so the text colours are worked out against that and
  // not against the screen's ground.
  const dark = { color: inkOn(WHITE, BLACK) };
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={() => navigation.navigate(canUse ? 'RidePassSummary' : 'RidePassPlan', { ridePass })}
      style={[styles.card, { backgroundColor: WHITE, borderColor: canUse ? SUCCESS : WHITE }]}
      testID={canUse ? RidePassesTestID.activePassRow : RidePassesTestID.passRow}
    >
      <View style={styles.top}>
        <View style={styles.words}>
          <Text style={[styles.name, dark]}>{name}</Text>
          {description ? <Text style={{ color: inkOn(WHITE, GRAY_700) }}>{description}</Text> : null}
        </View>
        <View style={styles.end}>
          <PassPrice ridePass={ridePass} color={dark.color} />
          {isUsedUp(ridePass) && <Badge text="RidePasses.usedUp" color={DANGER} />}
        </View>
      </View>
      {benefits.length > 0 && (
        <>
          <Divider />
          {benefits.map((key) => (
            <View key={key} style={styles.line}>
              <Icon name="check" size={16} color={inkOn(WHITE, SUCCESS)} />
              <Text style={[styles.words, dark]}>{operatorStrings(key)}</Text>
            </View>
          ))}
        </>
      )}
      {isRunning(ridePass) && <Validity ridePass={ridePass} />}
      {highlight && !isActive && (
        <View style={styles.corner}>
          <Badge text="RidePasses.mostPopular" color={SUCCESS} />
        </View>
      )}
    </TouchableOpacity>
  );
}

/**
 * The colour is read while drawing. In the StyleSheet, which is built once when the module loads,
 * a later change of palette wouldn't reach it.
 */
const Divider = () => <View style={[styles.divider, { backgroundColor: Colors.colors.GRAY_400 }]} />;

const Badge = ({ text, color }: { text: TextKey; color: string }) => (
  <View style={[styles.badge, { backgroundColor: color }]}>
    <Text style={[styles.badgeText, { color: labelOn(color, Colors.colors.WHITE) }]}>{strings(text)}</Text>
  </View>
);

/**
 * Drawn for running passes only, which includes used up ones. Their bar has a single grey instead
 * of the three colours, since time may remain but no rides do.
 */
function Validity({ ridePass }: { ridePass: RidePass }) {
  const { DANGER, GRAY_700, ORANGE_100, SUCCESS, WHITE } = Colors.colors;
  // Read once, so that the bar and the text tell the same moment. A pass good for 1 DAYS with six
  // hours left gives a state of 21,600,000 out of a length of 86,400,000, a quarter. Past the end
  // the value is negative and the text beside the clock is empty.
  const left = timeLeftOf(ridePass);
  const grey = inkOn(WHITE, GRAY_700);
  return (
    <>
      <Divider />
      <ProgressBar
        state={left}
        length={validityOf(ridePass)}
        progressBarColors={isUsedUp(ridePass) ? [GRAY_700] : [DANGER, ORANGE_100, SUCCESS]}
        customProgressBar={styles.bar}
      />
      <View style={[styles.line, styles.rest]}>
        <View style={styles.line}>
          <Icon name="clock" size={16} color={grey} />
          <Text style={[styles.figures, { color: grey }]}>{formatTimeLeft(left)}</Text>
        </View>
        <Text style={[styles.figures, { color: grey }]}>{ridesLeftOf(ridePass)}</Text>
      </View>
    </>
  );
}

/**
 * The style rest is laid over line, and its flexWrap lets the rides move below the time where both
 * don't fit side by side.
 */
const styles = StyleSheet.create({
  card: { gap: 10, padding: 16, borderRadius: 8, borderWidth: 1, ...cardShadow },
  top: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 4 },
  end: { alignItems: 'flex-end', gap: 6 },
  name: { fontSize: 16, fontWeight: '700' },
  divider: { height: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rest: { flexWrap: 'wrap', justifyContent: 'space-between' },
  bar: { width: '100%', paddingBottom: 0 },
  figures: { fontSize: 13, fontVariant: ['tabular-nums'] },
  corner: { alignItems: 'flex-end' },
  badge: { borderRadius: 4, paddingHorizontal: 8, paddingVertical: 3 },
  badgeText: { fontSize: 11, fontWeight: '700' },
});
