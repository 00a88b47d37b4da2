/*
 * Lays out a scrolling form over a fixed footer and runs the unanswered-alert hook for each screen
 * that uses it.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { useUnansweredAlert } from './unanswered';

interface FormScreenProps {
  children: ReactNode;
  /** Stays below the form while that scrolls. */
  footer: ReactNode;
  testID?: string;
}

export function FormScreen({ children, footer, testID }: FormScreenProps) {
  useUnansweredAlert();
  // With "handled", a tap on a button works while the keyboard is open, where it would otherwise
  // only close the keyboard.
  return (
    <View style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]} testID={testID}>
      <ScrollView
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        style={styles.screen}
      >
        {children}
      </ScrollView>
      {footer}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { paddingHorizontal: 30, paddingVertical: 12 },
});
