import { hasPage } from '../browser/page';
import { outline } from './outline';
import { rememberService } from './service';
import type { SetMapService } from './types';

export type * from './types';

const browser = hasPage ? (require('./browser') as typeof import('./browser')) : null;

export const {
  MapView,
  Camera,
  ShapeSource,
  SymbolLayer,
  CircleLayer,
  LineLayer,
  FillLayer,
  Images,
  DrawnImage,
  UserLocation,
} = browser?.drawn ?? outline;

/** Names the map service for maps that are shown from then on. */
export const setMapService: SetMapService = (service) => {
  rememberService(service);
  // The engine loads now: whoever names the service shows a map soon.
  browser?.loadEngine().catch(() => {});
};
