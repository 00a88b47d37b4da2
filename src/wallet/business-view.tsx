import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ModalBottom, ModalElements, Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import type { BusinessGroup, PaymentSource } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { deleteBusiness, leaveBusiness } from '#/profile/business/state';

interface BusinessViewProps {
  isOpen: boolean;
  closeModal(): void;
  /** The cards of the business account; the first one pays. */
  cards: PaymentSource[];
  business?: BusinessGroup | false;
  /** The rider manages this account. */
  isGroupMine: boolean;
}

export function BusinessView({ isOpen, closeModal, cards, business, isGroupMine }: BusinessViewProps) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { name, code } = business || {};

  const openPayment = () => {
    navigation.navigate('BusinessPayment');
    closeModal();
  };
  const giveUp = () => {
    if (!business) return;
    const act = () => {
      dispatch(isGroupMine ? deleteBusiness({ id: business.id }) : leaveBusiness({ code: business.code }));
      closeModal();
    };
    showAlert({
      title: strings('BusinessAccount.businessAccount'),
      message: strings(isGroupMine ? 'BusinessAccount.deleteBusiness' : 'BusinessAccount.leaveBusiness'),
      buttons: [
        { text: strings('Bookings.alertNO'), style: 'cancel' },
        { text: strings('Bookings.alertYES'), onPress: act },
      ],
    });
  };

  return (
    <ModalBottom
      isOpen={isOpen}
      backButtonClose
      closeModal={closeModal}
      hasTextButton
      textButtonText={strings(isGroupMine ? 'BusinessAccount.deleteGroup' : 'BusinessAccount.leaveGroup')}
      textButtonOnPress={giveUp}
    >
      <ModalElements.Header headerText={strings('BusinessAccount.business')}>
        {isGroupMine && (
          <BlueButton
            text={strings('BusinessAccount.edit')}
            icon="external-link"
            onPress={() => {
              closeModal();
              navigation.navigate('BusinessManagement');
            }}
          />
        )}
      </ModalElements.Header>
      <ModalElements.Separator hasLine />
      {!!name && <ModalElements.TextBlock leftText={strings('BusinessAccount.name')} rightText={name} />}
      {!!code && <ModalElements.TextBlock leftText={strings('BusinessAccount.code')} rightText={code} />}
      {isGroupMine && (
        <>
          <ModalElements.Separator hasLine />
          {cards[0] ? (
            <ModalElements.Card
              card={cards[0]}
              textButtonText={strings('Payment.switch')}
              textButtonOnPress={openPayment}
            />
          ) : (
            <View style={styles.line}>
              <ModalElements.TextBlock leftText={strings('BusinessAccount.paymentMethod')} />
              <BlueButton text={strings('BusinessAccount.add')} onPress={openPayment} />
            </View>
          )}
        </>
      )}
      <ModalElements.Separator hasLine />
    </ModalBottom>
  );
}

const BlueButton = ({ text, icon, onPress }: { text: string; icon?: string; onPress(): void }) => (
  <TouchableOpacity accessibilityRole="button" hitSlop={12} onPress={onPress} style={styles.button}>
    <Text style={[styles.buttonText, { color: Colors.colors.BLUE }]}>{text}</Text>
    {icon && <Icon name={icon} size={20} color={Colors.colors.BLUE} />}
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  button: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  buttonText: { fontSize: 15, fontWeight: '500' },
});
