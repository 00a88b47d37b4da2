import { DISCOUNTED, REWARDED } from '#/foundation/constants';
import type { CategoryAppProperties, Vehicle } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { useSelectVehicle } from '../view/select-vehicle';
import { pinOf } from './vehicle-features';
import { VehiclePin } from './vehicle-pin';
import { selectDockedIds, selectHeldVehicle } from './vehicle-selectors';

/** A vehicle keeps the sign of its reward or discount when the rider chooses it. */
export function selectedPinState(
  { benefits = [] }: Partial<Vehicle>,
  properties: CategoryAppProperties,
  hasRewards: boolean,
) {
  if (hasRewards && benefits.includes(REWARDED) && properties['icon.map.reward.active'])
    return 'reward.active';
  const isCheaper = benefits.includes(DISCOUNTED) && properties['icon.map.promotion.active'];
  return isCheaper ? 'promotion.active' : 'selected';
}

function SelectedPointer({
  id,
  layerId,
  vehicle,
}: {
  id: string;
  layerId: string;
  vehicle: Partial<Vehicle>;
}) {
  const properties = useAppSelector(
    ({ map }) =>
      map.vehiclesCategories.categories.find((one) => one.id === vehicle.categoryId)?.appProperties,
  );
  const hasRewards = useAppSelector(({ auth }) => auth.settings.rewardStations.active);
  const select = useSelectVehicle();
  if (!vehicle.position || !properties) return null;
  const { icon, size } = pinOf(properties, selectedPinState(vehicle, properties, hasRewards));
  return (
    <VehiclePin
      id={id}
      layerId={layerId}
      position={vehicle.position}
      icon={icon}
      size={size}
      minZoom={8}
      onPress={() => select(vehicle as Vehicle)}
    />
  );
}

/** What the rider looks at, and what they hold. A docked vehicle is shown by its station. */
export function SelectedVehicles() {
  const selected = useAppSelector(({ map }) => map.selectedSharingVehicle);
  const held = useAppSelector(selectHeldVehicle);
  const isRiding = useAppSelector(({ map }) => map.rental.state === 'ACTIVE');
  const isFreeFloating = useAppSelector(({ map }) => map.appMode === 'FREE_FLOATING');
  const isStationSelected = useAppSelector(({ docking }) => Boolean(docking.selectedDockingStation));
  const showsStations = useAppSelector(({ auth }) => auth.settings.rental.dockingStations);
  const docked = useAppSelector(selectDockedIds);
  const isDocked = showsStations && docked.split(',').includes(String((held ?? selected).id));
  if (isRiding || isDocked) return null;
  return (
    <>
      {isFreeFloating && !isStationSelected && selected.id && (
        <SelectedPointer id="selectedShape" layerId="selectedSymbol" vehicle={selected} />
      )}
      {held && held.id !== selected.id && (
        <SelectedPointer id="reservationShape" layerId="reservationSymbol" vehicle={held} />
      )}
    </>
  );
}
