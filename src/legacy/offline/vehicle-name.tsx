import { ink } from '#/components/legacy/ink';
import { TextComponent } from '#/components/legacy/text';
import { useAppSelector } from '#/foundation/store';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { selectRental, selectVehicleCategories } from '#/rental/selectors';

/** The name under which the operator's riders know the vehicle that they have now. */
export function ActiveRentalVehicleName() {
  const name = useAppSelector((state) => {
    const { vehicle } = selectRental(state);
    const category = selectVehicleCategories(state)?.find(({ id }) => id === vehicle?.categoryId);
    return vehicle && getVehicleIndicator(state.auth.settings.vehicles?.identifier, vehicle, category);
  });
  if (!name) return null;
  return <TextComponent style={{ color: ink(), fontSize: 18, fontWeight: '600' }}>{name}</TextComponent>;
}
