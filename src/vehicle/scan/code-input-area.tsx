import { TextInput, View } from 'react-native';
import { Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { noOutline } from '#/design/accessibility';
import { strings } from '#/foundation/texts/translations';
import { ScanQrTestID } from './test-ids';

interface Props {
  /** The rider types the code. */
  keyboardOpened: boolean;
  isLit: boolean;
  code: string;
  onToggleTorch(): void;
  onEnterCode(): void;
  onChangeText(text: string): void;
}

/** The light for dark corners, and the field for codes that the camera can't read. */
export function CodeInputArea(props: Props) {
  const { keyboardOpened, isLit, code, onToggleTorch, onEnterCode, onChangeText } = props;
  const styles = useStyles(sheet);
  const torch = (
    <PressableWithScale
      accessibilityRole="switch"
      accessibilityLabel="Flash"
      aria-checked={isLit}
      onPress={onToggleTorch}
      style={[styles.button, styles.torch, (keyboardOpened || isLit) && styles.light]}
      testID={ScanQrTestID.torchButton}
    >
      <Icon name="Light" size={28} color={keyboardOpened || isLit ? '#000000' : '#FFFFFF'} />
    </PressableWithScale>
  );
  if (keyboardOpened) {
    return (
      <View style={styles.row}>
        <View style={[styles.button, styles.wide, styles.light]}>
          <TextInput
            autoFocus
            autoCapitalize="characters"
            autoCorrect={false}
            accessibilityLabel={strings('Camera.enterCodePlaceholder')}
            placeholder={strings('Camera.enterCodePlaceholder')}
            placeholderTextColor="#667085"
            value={code}
            onChangeText={onChangeText}
            style={styles.input}
            testID={ScanQrTestID.codeInput}
          />
        </View>
        {torch}
      </View>
    );
  }
  return (
    <View style={styles.row}>
      {torch}
      <PressableWithScale
        accessibilityRole="button"
        accessibilityLabel={strings('Camera.enterCodeLabel')}
        onPress={onEnterCode}
        style={[styles.button, styles.wide]}
        testID={ScanQrTestID.enterCodeButton}
      >
        <Text variant="label.medium" color="#FFFFFF" textAlign="center">
          {strings('Camera.enterCodeLabel')}
        </Text>
      </PressableWithScale>
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius, typography }) => ({
  row: { flexDirection: 'row', gap: spacing['3'], padding: spacing['4'] },
  button: {
    minHeight: 60,
    justifyContent: 'center',
    borderRadius: borderRadius.md,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
  torch: { width: 60, alignItems: 'center' },
  wide: { flex: 1, paddingHorizontal: spacing['4'] },
  light: { backgroundColor: '#FFFFFF' },
  input: { ...typography.title.h5, height: 60, padding: 0, color: '#000000', letterSpacing: 4, ...noOutline },
}));
