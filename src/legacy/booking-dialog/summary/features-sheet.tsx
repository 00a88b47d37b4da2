/*
 * Lists the features of a vehicle category in a bottom sheet that is open for as long as it is
 * mounted, so the caller shows it by rendering it.
 */
import { StyleSheet, View } from 'react-native';
import { ModalBottom, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import type { VehicleCategory } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { featuresOf } from '../category';
import { FeatureList } from '../vehicle-features';

interface Props {
  vehicleCategory: VehicleCategory;
  /**
   * Has to make the caller stop rendering the sheet, since isOpen is fixed to true.
   */
  onClose(): void;
}

/** What the booked kind of vehicle has. */
export const VehicleFeaturesModal = ({ vehicleCategory, onClose }: Props) => (
  <ModalBottom isOpen closeModal={onClose} backButtonClose>
    <View style={styles.content}>
      <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
        {strings('Bookings.summary.features')}
      </Title>
      <FeatureList features={featuresOf(vehicleCategory)} />
    </View>
  </ModalBottom>
);

const styles = StyleSheet.create({
  content: { gap: 16, paddingBottom: 24 },
  title: { fontSize: 20, fontWeight: '700' },
});
