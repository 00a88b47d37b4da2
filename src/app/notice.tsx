import { StyleSheet, View } from 'react-native';
import { ButtonSubmit } from '#/components/legacy/button-submit';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';

interface NoticeProps {
  title: string;
  description: string;
  button?: string;
  onPress?: () => void;
}

/** A whole screen that says one thing and offers one way on. */
export function Notice({ title, description, button, onPress }: NoticeProps) {
  const { BACKGROUND, PRIMARY } = Colors.colors;
  return (
    <View style={[styles.screen, { backgroundColor: BACKGROUND }]}>
      <View style={styles.texts}>
        <View style={[styles.mark, { backgroundColor: PRIMARY }]} />
        <TitleComponent accessibilityRole="header" style={styles.title}>
          {title}
        </TitleComponent>
        <TextComponent style={styles.description}>{description}</TextComponent>
      </View>
      {button && <ButtonSubmit text={button} call={onPress} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 24 },
  texts: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  mark: { width: 56, height: 8, borderRadius: 4, marginBottom: 12 },
  title: { fontSize: 24, lineHeight: 30, textAlign: 'center' },
  description: { fontSize: 16, lineHeight: 24, textAlign: 'center', maxWidth: 320 },
});
