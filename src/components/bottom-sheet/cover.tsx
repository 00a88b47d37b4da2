import { type PropsWithChildren, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { goInto, useLyingOver } from '#/platform/accessibility';

/**
 * The `containerComponent` of a `BottomSheetModal`: takes the focus into the sheet, keeps what lies below out of
 * reach, and gives the focus back.
 */
export function BottomSheetCover({ children }: PropsWithChildren) {
  const place = useRef<View>(null);
  const presence = useLyingOver(place, true);
  useEffect(() => goInto({ place }), []);
  return (
    <View ref={place} {...presence} style={styles.place}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ place: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } });
