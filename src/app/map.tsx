import { MapComponent } from '#/map/screen';
import { MapTopBar } from '#/map/top-bar';

/** The map with all that lies over it, the last on top. */
export const MapScreen = () => (
  <MapComponent>
    <MapTopBar />
  </MapComponent>
);
