import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MenuButton } from './menu-button';

/** Floats over the map, which takes the touches beside its controls. */
export function MapTopBar() {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { top: top + 28 }]}>
      <View style={styles.row}>
        <MenuButton />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', left: 16, right: 16, gap: 8, pointerEvents: 'box-none' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, pointerEvents: 'box-none' },
});
