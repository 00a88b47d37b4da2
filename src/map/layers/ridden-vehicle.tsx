import { Colors } from '#/design/theming/legacy-palette';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import { CircleLayer, ShapeSource } from '#/platform/map';
import { openActiveBookingDialog } from '#/rental/actions';
import { isRental } from '#/rental/ride-records';
import { pinOf } from './vehicle-features';
import { VehiclePin } from './vehicle-pin';

/** The vehicle of the running ride; and where the ride began, for who is being guided back there. */
export function VehiclePointer() {
  const dispatch = useAppDispatch();
  const openRide = () => dispatch(openActiveBookingDialog(true));
  const { position, categoryId } = useAppSelector(({ map: { rental } }) => {
    const vehicle = isRental(rental) && rental.state === 'ACTIVE' ? rental.vehicle : undefined;
    return { position: vehicle?.position, categoryId: vehicle?.categoryId };
  }, deepEqual);
  const category = useAppSelector(({ map }) =>
    map.vehiclesCategories.categories.find(({ id }) => id === categoryId),
  );
  const start = useAppSelector(({ map: { rental, navigateToStart } }) =>
    navigateToStart && isRental(rental) ? rental.startPosition : undefined,
  );
  if (!position || !category) return null;
  const { BLACK, WHITE, COLORMODE } = Colors.colors;
  const [ground, edge] = COLORMODE ? [BLACK, WHITE] : [WHITE, BLACK];
  return (
    <>
      {start && (
        <ShapeSource id="StartingLocationShape" data={start} onPress={openRide}>
          <CircleLayer
            id="StartingLocationSymbol"
            level="selection"
            style={{ circleRadius: 10, circleColor: ground, circleStrokeWidth: 4, circleStrokeColor: edge }}
          />
        </ShapeSource>
      )}
      <VehiclePin
        id="vehicleLocationSource"
        layerId="vehicleLocationSymbols"
        position={position}
        {...pinOf(category.appProperties, start ? 'default' : 'active')}
        onPress={openRide}
      />
    </>
  );
}
