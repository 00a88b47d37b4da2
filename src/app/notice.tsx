import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Env } from '#/foundation/env';

interface NoticeProps {
  title: string;
  description: string;
  button?: string;
  onPress?: () => void;
}

/** A whole screen that says one thing and offers one way on. */
export function Notice({ title, description, button, onPress }: NoticeProps) {
  return (
    <View style={styles.screen}>
      <View style={styles.texts}>
        <View style={styles.mark} />
        <Text accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.description}>{description}</Text>
      </View>
      {button && (
        <Pressable accessibilityRole="button" onPress={onPress} style={styles.button}>
          <Text style={styles.label}>{button}</Text>
        </Pressable>
      )}
    </View>
  );
}

const accent = Env.SPLASH.background;

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24, paddingBottom: 40, backgroundColor: '#ffffff' },
  texts: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  mark: { width: 56, height: 8, borderRadius: 4, marginBottom: 12, backgroundColor: accent },
  title: { fontSize: 24, lineHeight: 30, fontWeight: '700', textAlign: 'center', color: '#14241f' },
  description: { fontSize: 16, lineHeight: 24, textAlign: 'center', color: '#5d6f69', maxWidth: 320 },
  button: {
    minHeight: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: accent,
  },
  label: { fontSize: 16, fontWeight: '600', color: '#ffffff' },
});
