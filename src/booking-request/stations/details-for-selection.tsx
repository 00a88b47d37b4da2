import { OperatorsLight } from '#/components/operators-light';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { StationDetails } from './details';
import { useSelectStation } from './select-station';

/**
 * A station's details, opened from the list of stations. Who chooses the station here is done with the list, too.
 */
export function SelectStationDetailsScreen({ route }: { route: RouteOf<'SelectStationDetailsScreen'> }) {
  const { mode, branchId, isUnavailable } = route.params;
  const navigation = useAppNavigation();
  const select = useSelectStation(mode);
  return (
    <OperatorsLight>
      <StationDetails
        branchId={branchId}
        selectTitle={strings(
          mode === 'start' ? 'StationDetails.selectStation' : 'StationDetails.selectReturnStation',
        )}
        selectDisabled={isUnavailable}
        onSelect={(station) => {
          select(station);
          navigation.pop(2);
        }}
      />
    </OperatorsLight>
  );
}
