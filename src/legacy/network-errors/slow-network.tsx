import { useState } from 'react';
import { StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ink } from '#/components/legacy/ink';
import { floatingShadow } from '#/components/legacy/shadows';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';

/** Tells that the network is slow. Once dismissed, the notice doesn't come back as long as the map is there. */
export function SlowNetwork() {
  const [isDismissed, setDismissed] = useState(false);
  const isSlow = useAppSelector(({ netInfo }) => netInfo.details?.cellularGeneration === '2g');
  const { height } = useWindowDimensions();
  if (!isSlow || isDismissed) return null;
  const { BACKGROUND, ORANGE_100, WHITE } = Colors.colors;
  return (
    <View style={[styles.place, { bottom: height * 0.86 }]}>
      <View accessibilityRole="alert" style={[styles.card, { backgroundColor: BACKGROUND }]}>
        <View style={[styles.tile, { backgroundColor: ORANGE_100 }]}>
          <Icon name="danger" size={22} color={WHITE} />
        </View>
        <View style={styles.texts}>
          <TitleComponent style={[styles.title, { color: ink() }]}>
            {strings('Alert.slowInternetConnectionTitle')}
          </TitleComponent>
          <TextComponent style={{ color: ink() }}>
            {strings('Alert.slowInternetConnectionMessage')}
          </TextComponent>
        </View>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('PointsOfInterest.close')}
          hitSlop={12}
          onPress={() => setDismissed(true)}
        >
          <Icon name="x" size={20} color={ink()} />
        </TouchableOpacity>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    left: 0,
    right: 0,
    alignItems: 'center',
    zIndex: 10_002,
    pointerEvents: 'box-none',
  },
  card: {
    width: '90%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 12,
    ...floatingShadow('#000000'),
  },
  tile: { width: 40, height: 40, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
  title: { fontSize: 15, fontWeight: '600' },
});
