import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { hideKeyboard } from '#/platform/keyboard';

interface FormScreenProps {
  children: ReactNode;
  /** Stays below the form while that scrolls. */
  footer: ReactNode;
  testID?: string;
}

export function FormScreen({ children, footer, testID }: FormScreenProps) {
  return (
    <View style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]} testID={testID}>
      <ScrollView
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        style={styles.screen}
      >
        {children}
      </ScrollView>
      {/* A press here closes the keyboard, which may hide what keeps the rider from going on. */}
      <Pressable accessible={false} onPress={hideKeyboard} tabIndex={-1}>
        {footer}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { paddingHorizontal: 30, paddingVertical: 12 },
});
