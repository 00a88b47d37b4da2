import { Modal, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ModalBottom, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { setRoamingInfoRead } from '#/foundation/actions/auth';
import { useAppDispatch } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import {
  clearBookingFilters,
  setClearBookingFiltersModalOpen,
  setDeleteAccountDialog,
} from '#/rental/actions';
import { NoticeFrame } from './notice-frame';

export const RoamingInfoTestID = createTestIDFactory('roaming-info', {
  dialog: 'dialog',
  okButton: 'ok-button',
});

/** Tells riders abroad that only some ways to pay work there. */
export function UserRoamingModal() {
  const dispatch = useAppDispatch();
  const readRoamingInfo = () => dispatch(setRoamingInfoRead());
  return (
    <ModalBottom isOpen backButtonClose closeModal={readRoamingInfo}>
      <NoticeFrame
        icon="info"
        iconColor={Colors.colors.ORANGE}
        title={strings('InternationalisationModal.title')}
        description={strings('InternationalisationModal.description')}
        testID={RoamingInfoTestID.dialog}
      >
        <ButtonSubmit
          text={strings('InternationalisationModal.ok')}
          call={readRoamingInfo}
          testID={RoamingInfoTestID.okButton}
        />
      </NoticeFrame>
    </ModalBottom>
  );
}

/** Tells that the operator still has to approve that the account is deleted. */
export function DeleteAccountModal() {
  const dispatch = useAppDispatch();
  const closeDeletion = () => dispatch(setDeleteAccountDialog(false));
  return (
    <ModalBottom isOpen backButtonClose closeModal={closeDeletion}>
      <View style={styles.thanks}>
        <Icon name="check" size={60} color={Colors.colors.SUCCESS} />
        <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
          {strings('Profile.thankYou')}
        </Title>
        <Text style={[styles.text, { color: ink(Colors.colors.GRAY_700) }]}>
          {strings('Profile.deletionApproval')}
        </Text>
      </View>
      <ButtonSubmit text={strings('Profile.ok')} call={closeDeletion} />
    </ModalBottom>
  );
}

/** Tells that the tapped station has no vehicle that the rider's filters let through. */
export function StationNotAvailableModal() {
  const dispatch = useAppDispatch();
  const { bottom } = useSafeAreaInsets();
  const closeFilters = () => dispatch(setClearBookingFiltersModalOpen(false));
  const clear = () => {
    closeFilters();
    dispatch(clearBookingFilters());
  };
  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={strings('PointsOfInterest.close')}
        onPress={closeFilters}
        style={styles.around}
      />
      <View style={[styles.card, { backgroundColor: Colors.colors.BACKGROUND, marginBottom: bottom + 16 }]}>
        <Text style={[styles.message, { color: ink() }]}>{strings('Bookings.filters.noVehicleMatch')}</Text>
        <ButtonSubmit text={strings('Bookings.filters.clearFilters')} call={clear} />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  thanks: { alignItems: 'center', gap: 12, paddingTop: 20, paddingBottom: 20 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '700', textAlign: 'center' },
  text: { width: '80%', fontSize: 15, lineHeight: 21, textAlign: 'center' },
  around: { flex: 1 },
  card: {
    width: '90%',
    alignSelf: 'center',
    gap: 8,
    padding: 16,
    borderRadius: 6,
    boxShadow: '0 4px 16px rgba(11, 27, 42, 0.18)',
  },
  message: { fontSize: 15, lineHeight: 21 },
});
