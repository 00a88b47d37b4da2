import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { Tag } from '#/bookings/ride-card/tag';
import { Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Picture } from '#/design';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { getColorFromSettings } from '#/foundation/colors';
import { NavigationService } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { useActiveReservation, useSheetNavigation } from '#/map/sheets';
import { selectHasBusinessAccount } from '#/profile/business/selectors';
import { setCheckingDamageReport } from '#/rental/actions';
import { selectInsurance } from '#/rental/insurance';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { selectIsVehicleDiscounted, selectSelectedVehicle } from '#/rental/selectors';
import { useRentalAdditions } from '#/rental-start/additions';
import { useVehiclePricing } from '#/vehicle/rates/vehicle-pricing';
import { useVehicleRentalRequirements } from '#/vehicle/rental-requirements';
import { getParkingNote } from '#/vehicle/stat-chips';
import { Fact, WalkingTime } from '../facts';
import { PricingDetailsButton } from '../pricing-details-button';
import { AddressRow } from './address-row';
import { VehiclePreviewButtons } from './buttons';
import { DamageReportIcon } from './damage-report-icon';
import { DiscountInfo } from './discount-info';
import { InfoCardWithIcon } from './info-card-with-icon';
import { ParkingSpotBadge } from './parking-spot-badge';
import { SwitchAccount } from './switch-account';
import { VehicleInfoTestID } from './test-ids';

/** "80 % - 35km" */
const describeCharge = ({ stateOfCharge, remainingKilometers }: Partial<Vehicle>) =>
  `${stateOfCharge ?? 0} %${remainingKilometers ? ` - ${remainingKilometers}km` : ''}`;

/** What riders want to know before they take the vehicle. */
export function VehiclePreviewContent() {
  const vehicle = useAppSelector(selectSelectedVehicle);
  const category = useSelectedVehicleCategory(vehicle.categoryId);
  const { displayRentalPrice } = useAppSelector(selectRentalSettings);
  const isDiscounted = useAppSelector(selectIsVehicleDiscounted);
  const requirements = useVehicleRentalRequirements();
  const sheets = useSheetNavigation();
  return (
    <View style={styles.content}>
      <Header vehicle={vehicle} isReady={!requirements.displayRequirements} />
      {displayRentalPrice && <Price vehicleId={vehicle.id} />}
      {category?.appProperties?.type === 'CAR' && (
        <AddressRow address={vehicle.address} position={vehicle.position} />
      )}
      <Account />
      {isDiscounted && <DiscountInfo openRewardModal={() => sheets.navigate('RewardInfo')} />}
      {requirements.displayRequirements && (
        <InfoCardWithIcon
          iconName="info"
          iconSize={24}
          title={strings('Status.infoSection.title')}
          text={strings('Status.infoSection.description')}
        />
      )}
      <VehiclePreviewButtons {...requirements} />
    </View>
  );
}

function Header({ vehicle, isReady }: { vehicle: Partial<Vehicle>; isReady: boolean }) {
  const dispatch = useAppDispatch();
  const settings = useAppSelector(({ auth }) => auth.settings);
  const category = useSelectedVehicleCategory(vehicle.categoryId);
  const { id: vehicleId, categoryId } = vehicle;
  const isInsurable = useRentalAdditions(vehicleId).insuranceAdditions.length > 0;
  const isInsured = useAppSelector(selectInsurance) && isInsurable;
  const image = category?.appProperties?.image;
  const note = getParkingNote(vehicle as Vehicle);
  const badge = getColorFromSettings(settings, Colors.colors, 'sharingModal', 'insuranceBadge', '#000000');
  const reportDamage = () => {
    if (!vehicleId || !categoryId) return;
    dispatch(setCheckingDamageReport(true));
    NavigationService.navigate('DamageReport', { vehicleId, categoryId, source: 'pre_unlock' });
  };
  return (
    <View style={styles.header}>
      <View style={styles.picture}>
        {image ? (
          <Picture source={{ uri: image }} priority="high" contentFit="contain" style={styles.image} />
        ) : null}
        {isInsured && isReady && (
          <View style={styles.badge}>
            <Tag icon="Shield" customStyle={{ backgroundColor: badge }} />
          </View>
        )}
      </View>
      <View style={styles.facts}>
        <View style={styles.title}>
          <Title
            accessibilityRole="header"
            numberOfLines={2}
            style={[styles.name, { color: ink() }]}
            testID={VehicleInfoTestID.vehicleIdentifier}
          >
            {getVehicleIndicator(settings.vehicles.identifier, vehicle, category)}
          </Title>
          {settings.rental.showDamageReport && (
            <DamageReportIcon settings={settings} handleDamageReport={reportDamage} />
          )}
        </View>
        <Fact icon="battery">{describeCharge(vehicle)}</Fact>
        {note ? (
          <ParkingSpotBadge note={note} />
        ) : (
          <Fact icon="walking">
            <WalkingTime />
          </Fact>
        )}
      </View>
    </View>
  );
}

function Price({ vehicleId }: { vehicleId?: number }) {
  const { pricingOptions = [], selectedOption, isLoading, canChangePricing } = useVehiclePricing(vehicleId);
  if (isLoading) return <ActivityIndicator size="small" />;
  return (
    <View style={styles.price}>
      <PricingDetailsButton onDemandPricing={selectedOption} />
      {canChangePricing && (
        <TouchableOpacity
          accessibilityRole="button"
          hitSlop={12}
          onPress={() =>
            NavigationService.navigate('PricingSelection', {
              pricingOptions,
              selectedPricing: selectedOption,
            })
          }
        >
          <Text style={[styles.link, { color: ink(Colors.colors.ACTIVE) }]}>
            {strings('OnDemandPricing.changePricing')}
          </Text>
        </TouchableOpacity>
      )}
    </View>
  );
}

/** The choice of who pays, until the vehicle is held: then it is settled. */
function Account() {
  const { isActiveReservation, isReservationForSelectedVehicle } = useActiveReservation();
  const cards = useAppSelector(({ payment }) => payment.creditCards.cards);
  const hasChoice = useAppSelector(selectHasBusinessAccount);
  const isHeld = isActiveReservation && isReservationForSelectedVehicle;
  return hasChoice && !isHeld && <SwitchAccount cards={cards} />;
}

const styles = StyleSheet.create({
  content: { minHeight: 200, gap: 12, paddingHorizontal: 16, paddingTop: 4 },
  header: { flexDirection: 'row', gap: 12 },
  picture: { width: 130, height: 95 },
  image: { flex: 1 },
  badge: { position: 'absolute', top: 0, start: 0 },
  facts: { flex: 1, gap: 6 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flex: 1, fontSize: 18, lineHeight: 23, fontWeight: '700' },
  price: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  link: { fontSize: 14, fontWeight: '600', textDecorationLine: 'underline' },
});
