import { EmptyState } from '#/design';
import { setStatePermission } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useAuthorizedAction } from '../sheets';
import { MapTestID } from '../test-ids';
import { NearbyVehiclesSkeleton } from './row';
import { useHasLocation } from './vehicles';

interface Props {
  isLoading: boolean;
  isError: boolean;
  filtersApplied: boolean;
  onFilterPress(): void;
}

/** Why no vehicle is listed, and what the rider can do about it. */
export function NoNearbyVehicles({ isLoading, isError, filtersApplied, onFilterPress }: Props) {
  const hasLocation = useHasLocation();
  if (isLoading) return <NearbyVehiclesSkeleton />;
  if (isError) {
    return (
      <EmptyState
        isSmall
        accessibilityRole="alert"
        icon="AlertFill"
        title={strings('Map.nearbyErrorTitle')}
        description={strings('Map.nearbyErrorDescription')}
        testID={MapTestID.nearbyVehiclesError}
      />
    );
  }
  if (!hasLocation) return <NoLocation />;
  if (filtersApplied) return <NoResults onFilterPress={onFilterPress} />;
  return (
    <EmptyState
      isSmall
      icon="MapPinFill"
      title={strings('Map.nearbyEmptyTitle')}
      description={strings('Map.nearbyEmptyDescription')}
      testID={MapTestID.nearbyVehiclesEmpty}
    />
  );
}

function NoLocation() {
  const dispatch = useAppDispatch();
  const { navigate } = useAppNavigation();
  const enable = () => {
    navigate('PermissionManagement');
    dispatch(setStatePermission({ headerTitle: 'PermissionManagement.headerLocation', type: 'location' }));
  };
  return (
    <EmptyState
      isSmall
      icon="UserLocationLine"
      title={strings('Map.nearbyNoLocationTitle')}
      description={strings('Map.nearbyNoLocationDescription')}
      action={{ title: strings('Map.nearbyEnableLocation'), icon: 'Crosshair2Line', onPress: enable }}
      testID={MapTestID.nearbyVehiclesNoLocation}
    />
  );
}

function NoResults({ onFilterPress }: Pick<Props, 'onFilterPress'>) {
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  const filter = () =>
    run(() => {
      track(AnalyticsEvent.MapFilterOpened, { source: 'nearby_sheet', filtersApplied: true });
      onFilterPress();
    });
  return (
    <EmptyState
      isSmall
      icon="EqualizerLine"
      title={strings('Map.nearbyNoResultsTitle')}
      description={strings('Map.nearbyNoResultsDescription')}
      action={{ title: strings('Map.filter'), icon: 'EqualizerLine', onPress: filter }}
      testID={MapTestID.nearbyVehiclesNoResults}
    />
  );
}
