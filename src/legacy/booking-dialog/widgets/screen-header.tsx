/*
 * Draws the dialog's title bar with a centered title and, if the caller can close the dialog, a
 * cross at the end side.
 */
import { memo } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';

interface Props {
  title: string;
  /** Closes the dialog. Without it the header has no cross. */
  onRightButtonPress?(): void;
  rightButtonTestID?: string;
}

export const ScreenHeaderComponent = ({ title, onRightButtonPress, rightButtonTestID }: Props) => (
  <View style={[styles.bar, { backgroundColor: Colors.colors.BACKGROUND }]}>
    <Title accessibilityRole="header" numberOfLines={2} style={[styles.title, { color: ink() }]}>
      {title}
    </Title>
    {onRightButtonPress ? (
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={strings('PointsOfInterest.close')}
        hitSlop={10}
        onPress={onRightButtonPress}
        style={styles.close}
        testID={rightButtonTestID}
      >
        <Icon name="plus" size={28} color={ink()} />
      </TouchableOpacity>
    ) : null}
  </View>
);

/**
 * The shallow comparison of memo helps only while the caller keeps the same onRightButtonPress
 * function between renders.
 */
export const ScreenHeader = memo(ScreenHeaderComponent);

/**
 * The cross lies outside the layout flow, so only the padding keeps the title clear of it: 25 from
 * the end plus an icon of 28 makes 53, within the 60. The same padding on both sides keeps the
 * title centered.
 */
const styles = StyleSheet.create({
  bar: { paddingVertical: 25, paddingHorizontal: 60 },
  title: { textAlign: 'center', fontSize: 16, lineHeight: 22, fontWeight: '700' },
  // The glyph is a plus, which the turn makes a cross.
  close: { position: 'absolute', top: 25, end: 25, transform: [{ rotate: '45deg' }] },
});
