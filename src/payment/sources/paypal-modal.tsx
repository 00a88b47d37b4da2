/*
 * Shows a sheet for one PayPal account, with a button to remove it and one to make it the default.
 * The parent owns both the open state and the chosen account; this component only asks to be
 * closed. The two buttons close it at different moments: removal keeps the sheet open with a
 * spinner until it has succeeded, while making the account the default closes it right away.
 */
import { Image, TouchableOpacity, View } from 'react-native';
import { ModalBottom, Text } from '#/components/legacy';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import type { PaypalAccount } from './source-card';
import { useSourceChanges } from './use-source-changes';

interface PaypalModalProps {
  isOpen: boolean;
  closeModal(): void;
  /**
   * While this is null nothing is drawn, even if isOpen is true.
   */
  openedPaypal: PaypalAccount | null;
  /**
   * Null stands for the rider's own account; an id sends the changes to that business account.
   */
  userGroupId?: number | null;
}

/** What the rider can do with a PayPal account. */
export function PaypalModal({ isOpen, closeModal, openedPaypal, userGroupId = null }: PaypalModalProps) {
  // Stands before the early return, because React needs the same hooks in the same order on every
  // render.
  const { isDeleting, isSettingDefault, remove, makeDefault } = useSourceChanges(userGroupId);
  if (!openedPaypal) return null;
  const { DANGER, WHITE } = Colors.colors;
  // Built during the render, so the styles follow the palette as it is then.
  const styles = paymentStyles(Colors.colors);
  const { id, owner } = openedPaypal;
  return (
    <ModalBottom isOpen={isOpen} backButtonClose closeModal={closeModal}>
      <View style={styles.paypalModalHeader}>
        <Image source={Images.paypal} resizeMode="contain" style={styles.paypalModalImage} />
        <Text accessibilityRole="header" style={styles.paypalModalText}>
          {strings('Payment.payPal')}
        </Text>
      </View>
      <Text style={styles.paypalOwnerText}>{owner}</Text>
      <View style={[styles.paypalModalButtons, { marginBottom: 24 }]}>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('Payment.remove')}
          aria-busy={isDeleting}
          disabled={isDeleting}
          onPress={() => remove(id, closeModal)}
          style={[styles.paypalModalButton, styles.paypalModalRemove]}
        >
          {isDeleting ? (
            <ActivityIndicator color={DANGER} />
          ) : (
            <Text style={styles.paypalModalRemoveText}>{strings('Payment.remove')}</Text>
          )}
        </TouchableOpacity>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('Payment.makeDefault')}
          aria-busy={isSettingDefault}
          disabled={isSettingDefault}
          onPress={() => {
            // For the rider's own account the workflow calls closeModal again after success, so
            // closing must bear being called twice.
            makeDefault(id, closeModal);
            // Doesn't wait for the answer, unlike removal, where only the workflow closes the
            // sheet.
            closeModal();
          }}
          style={[styles.paypalModalButton, styles.paypalModalDefault]}
        >
          {isSettingDefault ? (
            <ActivityIndicator color={WHITE} />
          ) : (
            <Text style={styles.paypalModalDefaultText}>{strings('Payment.makeDefault')}</Text>
          )}
        </TouchableOpacity>
      </View>
    </ModalBottom>
  );
}
