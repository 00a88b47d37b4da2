/*
 * Puts the question, two warnings and a pair of buttons on one scrolling screen. Pressing delete
 * sends the request action and waits on its promise; `isSending` is the one piece of state, and it
 * holds the delete button shut from the press until that promise settles. The outcome itself isn't
 * shown here, and neither success nor failure leads away from the screen. Leaving is up to the
 * rider, by the cancel button or the header.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { requestDeletion, requestDeletionFail, requestDeletionSuccess } from '#/rental/actions';

export const DeleteAccountTestID = createTestIDFactory('delete-account', {
  backButton: 'back-button',
  cancelButton: 'cancel-button',
  deleteButton: 'delete-button',
});

/**
 * The header's arrow returns to whichever screen came before, while the cancel button in the body
 * goes to the map.
 */
export const deleteAccountNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    title: 'Profile.deleteAccount',
    back: { onPress: () => navigation.goBack(), testID: DeleteAccountTestID.backButton },
  });

/** Asks the operator to delete the account. The map tells the rider once the operator has the request. */
export function DeleteAccount() {
  const navigation = useAppNavigation();
  // The space above the icon follows the window: a height of 800 points gives 96. The hook renders
  // the screen anew when the window changes size, so the space keeps its proportion.
  const { height } = useWindowDimensions();
  const [isSending, setSending] = useState(false);
  const request = usePromisifyAction({
    action: requestDeletion,
    success: requestDeletionSuccess,
    fail: requestDeletionFail,
  });
  // The flag is set before the request starts, so the button is disabled while the answer is
  // awaited. `catch` stands before `finally`, so a failed request ends without an unhandled
  // rejection and the flag still falls back. After either outcome the button can be pressed again.
  const submit = () => {
    setSending(true);
    request()
      .catch(() => {})
      .finally(() => setSending(false));
  };

  // The text colour is worked out on each render and laid over the fixed styles, because the style
  // sheet below is made just once, when the module loads.
  const text = { color: ink() };
  return (
    <SafeAreaView edges={['bottom']} style={[styles.whole, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <ScrollView contentContainerStyle={[styles.content, { paddingTop: height * 0.12 }]}>
        <View style={styles.question}>
          <Icon name="trash" size={80} color={ink()} />
          <Title accessibilityRole="header" style={[styles.title, text]}>
            {strings('Profile.confirmDeletion')}
          </Title>
        </View>
        <View style={styles.warnings}>
          <Text style={[styles.small, styles.bold, text]}>{strings('Profile.remember')}</Text>
          {(['Profile.deleteWarning1', 'Profile.deleteWarning2'] as const).map((warning) => (
            <View key={warning} style={styles.warning}>
              <Icon name="alert-triangle" size={20} color={ink(Colors.colors.DANGER)} />
              <Text style={[styles.small, styles.whole, text]}>{strings(warning)}</Text>
            </View>
          ))}
        </View>
        <View style={styles.warnings}>
          <Text style={[styles.small, styles.centred, text]}>{strings('Profile.deleteInformation')}</Text>
          <View style={styles.buttons}>
            <View style={styles.whole}>
              <ButtonSubmit
                white
                text={strings('Profile.cancel')}
                call={() => navigation.navigate('Map')}
                testID={DeleteAccountTestID.cancelButton}
              />
            </View>
            <View style={styles.whole}>
              <ButtonSubmit
                text={strings('Profile.delete')}
                call={submit}
                disabled={isSending}
                inProgress={isSending}
                testID={DeleteAccountTestID.deleteButton}
              />
            </View>
          </View>
        </View>
      </ScrollView>
    </SafeAreaView>
  );
}

/**
 * In `content`, `flexGrow` with `space-between` spreads the three blocks over a tall screen; when
 * they need more room than there is, they scroll and `gap` still keeps 24 points between them.
 */
const styles = StyleSheet.create({
  whole: { flex: 1 },
  content: { flexGrow: 1, justifyContent: 'space-between', gap: 24, paddingHorizontal: 24 },
  question: { alignItems: 'center', gap: 20 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '700', textAlign: 'center' },
  warnings: { gap: 12 },
  warning: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  small: { fontSize: 14, lineHeight: 20 },
  bold: { fontWeight: '700' },
  centred: { textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 12 },
});
