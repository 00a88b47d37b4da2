/*
 * Small rows and badges that a station sheet is put together from. They keep no state of their
 * own: whatever they show comes in through props, and their looks come from the one style sheet at
 * the end. The address and phone rows each bring their own separator above them, so an owner can
 * leave either out without a stray line staying behind.
 */
import { memo, type ReactNode } from 'react';
import { View } from 'react-native';
import { BottomSheetTitle } from '#/components/bottom-sheet';
import { Icon, IconButton, PressableWithRipple, StyleSheet, Text, useStyles } from '#/design';
import { getMapDirections } from '#/foundation/places/position';
import type { GeoPoint } from '#/foundation/records';
import { limitTextLength } from '#/foundation/texts/text';
import { strings, type TextKey } from '#/foundation/texts/translations';

/** The line between two facts about a station. */
export const Separator = memo(() => {
  const styles = useStyles(sheet);
  return <View style={styles.separator} />;
});

interface TitleProps {
  /** A station's own name, or the key of a text. */
  name: string;
  RightComponent?: ReactNode;
}

/**
 * The name goes through strings() whether it is a key or plain text; the cast only satisfies the
 * type and checks nothing.
 */
export const Title = memo(({ name, RightComponent }: TitleProps) => {
  const styles = useStyles(sheet);
  return (
    <View style={styles.title}>
      <BottomSheetTitle variant="label.large" style={styles.name}>
        {strings(name as TextKey)}
      </BottomSheetTitle>
      {RightComponent}
    </View>
  );
});

/** How many are free, of how many. */
export const Counter = memo(({ count, maxCount }: { count: number; maxCount: number }) => {
  // One test, count > 0, decides both colours, which have to change together to stay readable: 3
  // of 10 is white on green, 0 of 10 is strong text on the soft grey.
  const styles = useStyles(sheet);
  return (
    <View style={[styles.counter, count > 0 && styles.free]}>
      <Text variant="label.small" color={count > 0 ? 'static.white' : 'text.strong'} style={styles.figures}>
        {`${count}/${maxCount}`}
      </Text>
    </View>
  );
});

/**
 * Shortens only the text on screen. Directions are asked for by position, so they don't suffer
 * from it.
 */
const LONGEST_ADDRESS = 50;

/**
 * Without a position the row still shows the address, just without the directions button.
 */
export const Address = memo(({ address, position }: { address: string; position?: GeoPoint }) => {
  const styles = useStyles(sheet);
  return (
    <>
      <Separator />
      <View style={styles.row}>
        <Icon name="MapPin" size="5" color="icon.sub" />
        <Text variant="label.small" style={styles.text}>
          {limitTextLength(address, LONGEST_ADDRESS)}
        </Text>
        {position && (
          <IconButton
            icon="Direction"
            variant="outline"
            size="medium"
            accessibilityLabel={strings('StationDetails.directions')}
            onPress={() => getMapDirections(position)}
          />
        )}
      </View>
    </>
  );
});

/**
 * The whole row is the button. It doesn't dial by itself; what a press does is up to the owner.
 */
export const PhoneNumber = memo(({ phoneNumber, onPress }: { phoneNumber: string; onPress(): void }) => {
  const styles = useStyles(sheet);
  return (
    <>
      <Separator />
      <PressableWithRipple accessibilityRole="button" onPress={onPress} style={styles.row}>
        <Icon name="PhoneFill" size="5" color="icon.sub" />
        <Text variant="label.small" style={styles.text}>
          {phoneNumber}
        </Text>
      </PressableWithRipple>
    </>
  );
});

/**
 * Tabular figures keep every digit equally wide, so a changing count doesn't make the badge
 * jitter.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  separator: { height: 1, marginTop: 15, backgroundColor: colors.stroke.soft },
  title: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing['3'] },
  name: { flex: 1 },
  counter: {
    minWidth: 47,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing['2'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.soft,
  },
  free: { backgroundColor: colors.green[700] },
  figures: { fontVariant: ['tabular-nums'] },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'], minHeight: spacing['12'] },
  text: { flex: 1 },
}));
