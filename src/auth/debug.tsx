/*
 * A screen with a title and the sheet for switching the tenant, which is open from the start.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { SwitchTenantBottomSheet } from './tenant-switch';

export function Debug() {
  // Closing the sheet only changes this state, so the rider stays on the screen.
  const [isOpen, setIsOpen] = useState(true);
  return (
    <View style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <Text style={styles.title}>{strings('Debug.screenTitle')}</Text>
      <SwitchTenantBottomSheet isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </View>
  );
}

/**
 * The swipe back is turned off, which leaves the header's button as the way out; the flag comes
 * after the spread so that it wins.
 */
export const debugNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'Debug.headerTitle', back: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  screen: { flex: 1 },
  title: { padding: 30, fontSize: 16 },
});
