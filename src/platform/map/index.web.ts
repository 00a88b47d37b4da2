import { hasPage } from '../browser/page';
import { outline } from './outline';
import { rememberService } from './service';
import type { SetMapService } from './types';

export type * from './types';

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
  MarkerView,
} = hasPage ? (require('./browser') as typeof import('./browser')).drawn : outline;

/** Applies to maps that are shown from then on. */
export const setMapService: SetMapService = rememberService;
