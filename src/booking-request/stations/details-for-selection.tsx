import { ThemeProvider, useThemeOptions } from '#/design';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { StationDetails } from './details';
import { useSelectStation } from './select-station';

/** From the list of stations. Who chooses here is done with the list, too. */
export function SelectStationDetailsScreen({ route }: { route: RouteOf<'SelectStationDetailsScreen'> }) {
  const { mode, branchId, isUnavailable } = route.params;
  const navigation = useAppNavigation();
  const select = useSelectStation(mode);
  // Its header and the rest of the flow are in the operator's light or dark, not in the phone's.
  const colorScheme = useAppSelector(({ theming }) => theming.mode);
  const options = useThemeOptions();
  return (
    <ThemeProvider colorScheme={colorScheme} options={options}>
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
    </ThemeProvider>
  );
}
