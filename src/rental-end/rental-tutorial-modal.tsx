import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { ModalBox } from '#/components/legacy/modal-box';
import { Colors } from '#/design/theming/legacy-palette';
import { RentalTutorialContent, type RentalTutorialData } from './rental-tutorial';

interface RentalTutorialModalProps {
  onClose(): void;
  rentalTutorialData: RentalTutorialData;
  displayPreRentalTutorial: boolean;
}

/**
 * The tutorial as a dialog, open for as long as it is drawn. What changes behind it meanwhile, such as a scan,
 * leaves it as it is.
 */
export const RentalTutorialModal = memo(
  ({ onClose, rentalTutorialData }: RentalTutorialModalProps) => (
    <ModalBox
      onClosed={onClose}
      backdropColor={Colors.colors.MODAL_BACKDROP}
      backdropOpacity={0.8}
      backButtonClose
      swipeToClose={false}
      style={[styles.panel, { backgroundColor: Colors.colors.BACKGROUND }]}
    >
      <RentalTutorialContent onClose={onClose} rentalTutorialData={rentalTutorialData} />
    </ModalBox>
  ),
  (before, after) => before.displayPreRentalTutorial === after.displayPreRentalTutorial,
);

const styles = StyleSheet.create({ panel: { borderTopStartRadius: 28, borderTopEndRadius: 28 } });
