import { StyleSheet } from 'react-native';
import { BottomSheetHandle } from '#/components/bottom-sheet';
import { Colors } from '#/design/theming/legacy-palette';

/** The grip at the upper edge of the older sheets. */
export const ModalHandle = () => (
  <BottomSheetHandle
    style={styles.handle}
    indicatorStyle={[styles.bar, { backgroundColor: Colors.colors.GRAY_400 }]}
  />
);

const styles = StyleSheet.create({
  handle: { paddingTop: 15 },
  bar: { width: 48, height: 6, borderRadius: 3 },
});
