/*
 * Stacks what floats at the top of the map: the menu button with the search bar or logo, and below
 * them the station header, the banner and the modals. The header and the banner decide for
 * themselves whether to show, so the bar chooses only between search and logo and whether to mount
 * the radar status.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectMapSearchConfig } from '#/backend/auth/selectors';
import { StyleSheet, useStyles } from '#/design';
import { useAppSelector } from '#/foundation/store';
import { selectIsOnDemand, selectIsStationMode } from '../app-mode';
import { MapBranchHeader } from './branch-header';
import { TopBanner } from './custom-location';
import { MapLogo } from './logo';
import { MenuButton } from './menu-button';
import { ABOVE_TOP_BAR } from './menu-edge';
import { RadarStatusModal } from './radar-status';
import { MapSearchBar } from './search-bar';
import { UpcomingBookingModal } from './upcoming-booking';

/** Floats over the map, which takes the touches beside its controls. */
export function MapTopBar() {
  const styles = useStyles(sheet);
  const { top } = useSafeAreaInsets();
  // Search needs both the tenant's setting and on-demand mode; otherwise the logo takes its place.
  const hasSearch = useAppSelector(
    (state) => selectMapSearchConfig(state).enabled && selectIsOnDemand(state),
  );
  const isStationMode = useAppSelector(selectIsStationMode);
  return (
    <View pointerEvents="box-none" style={[styles.bar, { top: top + ABOVE_TOP_BAR }]}>
      <View pointerEvents="box-none" style={styles.row}>
        <MenuButton />
        {hasSearch ? <MapSearchBar /> : <MapLogo />}
      </View>
      <MapBranchHeader />
      <TopBanner />
      {!isStationMode && <RadarStatusModal />}
      <UpcomingBookingModal />
    </View>
  );
}

/**
 * The bar has no bottom edge, so it is only as tall as its contents.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  bar: {
    position: 'absolute',
    left: spacing['4'],
    right: spacing['4'],
    gap: spacing['2'],
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
}));
