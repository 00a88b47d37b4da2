/*
 * Draws a modal page with a title, a text that scrolls, and the answers no and yes side by side.
 * It keeps no state: the caller shows it through isVisible and has to hide it after an answer,
 * since the buttons do no more than call their handlers. No onRequestClose is passed, so the back
 * button of Android doesn't dismiss it.
 */
import { useEffect } from 'react';
import { Keyboard, Modal, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ButtonSubmit, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';

interface Props {
  testIDs: { dialog: string; accept: string; decline: string };
  title: string;
  description: string;
  isVisible: boolean;
  onPressOk(): void;
  onPressNo(): void;
}

/** A question over the whole screen. It stays until the rider has answered. */
export function ModalDialog({ testIDs, title, description, isVisible, onPressOk, onPressNo }: Props) {
  // The modal reaches under the system bars, so the insets are added by hand: a top inset of 24
  // gives a padding of 72.
  const { top, bottom } = useSafeAreaInsets();
  // A keyboard would cover the buttons at the bottom, so one that comes up is dismissed at once.
  // The listener follows the mounting of the component, not isVisible.
  useEffect(() => {
    const { remove } = Keyboard.addListener('keyboardDidShow', Keyboard.dismiss);
    return remove;
  }, []);
  const { BACKGROUND, GRAY } = Colors.colors;
  return (
    <Modal visible={isVisible} animationType="slide" statusBarTranslucent navigationBarTranslucent>
      <View
        style={[
          styles.page,
          { backgroundColor: BACKGROUND, paddingTop: top + 48, paddingBottom: bottom + 16 },
        ]}
        testID={testIDs.dialog}
      >
        <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
          {title}
        </Title>
        <ScrollView style={styles.text}>
          <Text style={[styles.description, { color: ink(GRAY) }]}>{description}</Text>
        </ScrollView>
        <View style={styles.buttons}>
          <View style={styles.button}>
            <ButtonSubmit white text={strings('Modal.no')} call={onPressNo} testID={testIDs.decline} />
          </View>
          <View style={styles.button}>
            <ButtonSubmit text={strings('Modal.yes')} call={onPressOk} testID={testIDs.accept} />
          </View>
        </View>
      </View>
    </Modal>
  );
}

/**
 * The text takes the height that is left, which holds the buttons at the bottom however long the
 * description is.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 24, gap: 16 },
  title: { fontSize: 28, lineHeight: 34, fontWeight: '700' },
  text: { flex: 1 },
  description: { fontSize: 16, lineHeight: 24 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
