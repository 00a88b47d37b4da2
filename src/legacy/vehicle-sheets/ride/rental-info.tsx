/*
 * Shows the ridden vehicle at the top of the ride's sheet: its picture with the plate and a badge
 * on the left, its name, charge and riding time on the right. The rental supplies the vehicle and
 * the start time, while the store supplies the operator's settings, the insurance and the business
 * account. Parts of the rental may be missing, and each row that depends on such a part is then
 * left out rather than shown empty.
 */
import { StyleSheet, View } from 'react-native';
import { Tag } from '#/bookings/ride-card/tag';
import { Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { getDuration } from '#/foundation/dates';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, Vehicle } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { VehicleImageWithPlate } from '#/legacy/map-sheets/booking-start/vehicle-image';
import { selectHasBusinessAccount } from '#/profile/business/selectors';
import { selectInsurance } from '#/rental/insurance';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { Fact } from '../facts';
import { DamageReportIcon } from '../preview/damage-report-icon';

/** "80% - 35 km" */
export const describeCharge = ({ stateOfCharge, remainingKilometers }: Partial<Vehicle>) =>
  [
    stateOfCharge && `${stateOfCharge}%`,
    remainingKilometers && `${remainingKilometers} ${strings('Map.kilometersShort')}`,
  ]
    .filter(Boolean)
    .join(' - ');

interface Props {
  rental: Rental;
  /**
   * With several rentals the icon for reporting damage is left out, whatever the setting says.
   */
  multipleRentals: boolean;
}

/** The vehicle that is ridden, and for how long by now. */
export function RentalInfo({ rental, multipleRentals }: Props) {
  // Without a start time the clock row is left out. The duration is worked out while rendering and
  // no timer runs here, so it moves on only with a new render.
  const { vehicle, driveStartTime } = rental;
  const settings = useAppSelector(({ auth }) => auth.settings);
  // Without a category the picture gets an empty address, and the name is made without one.
  const category = useSelectedVehicleCategory(vehicle?.categoryId);
  // Missing parts drop out together with the dash: 80 and 35 give "80% - 35 km", and 80 alone
  // gives "80%". With neither the text is empty, and the battery row is not drawn.
  const charge = vehicle && describeCharge(vehicle);
  return (
    <View style={styles.row}>
      <View>
        <VehicleImageWithPlate
          imageUri={category?.appProperties?.image ?? ''}
          licensePlate={vehicle?.licensePlate}
        />
        <View style={styles.badge}>
          <Badge type={rental.type} />
        </View>
      </View>
      <View style={styles.facts}>
        <View style={styles.title}>
          <Title accessibilityRole="header" numberOfLines={3} style={[styles.name, { color: ink() }]}>
            {getVehicleIndicator(settings.vehicles.identifier, vehicle, category)}
          </Title>
          {settings.rental.showDamageReport && !multipleRentals && vehicle && (
            <DamageReportIcon
              settings={settings}
              handleDamageReport={() =>
                NavigationService.navigate('DamageReport', {
                  vehicleId: vehicle.id,
                  categoryId: vehicle.categoryId,
                  source: 'during_rental',
                })
              }
            />
          )}
        </View>
        {charge ? <Fact icon="battery">{charge}</Fact> : null}
        {driveStartTime ? <Fact icon="clock">{getDuration(driveStartTime)}</Fact> : null}
      </View>
    </View>
  );
}

/** Whether the rider is insured, and who pays where that could be their company. */
function Badge({ type }: { type?: string }) {
  const isInsured = useAppSelector(selectInsurance);
  const hasChoice = useAppSelector(selectHasBusinessAccount);
  // Without a business account there is no payer to tell apart, so the badge is the shield or
  // nothing.
  if (!hasChoice) return isInsured && <Tag icon="Shield" />;
  // Any type other than 'PERSONAL' gets the briefcase, a missing one included.
  const payer = type === 'PERSONAL' ? 'User' : 'Briefcase';
  return isInsured ? <Tag icon="Shield" icon2={payer} /> : <Tag icon={payer} />;
}

/**
 * The badge lies over the picture's upper corner without taking room. Its start edge changes sides
 * in right-to-left layouts.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 20 },
  badge: { position: 'absolute', top: 0, start: 0 },
  facts: { flex: 1, gap: 6 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 23, fontWeight: '700' },
});
