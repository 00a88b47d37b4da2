import type { MapParts } from '../types';
import { Camera } from './camera';
import { DrawnImage, Images } from './images';
import { CircleLayer, FillLayer, LineLayer, ShapeSource, SymbolLayer } from './layers';
import { MapView } from './map-view';
import { UserLocation } from './markers';

export { loadEngine } from './map-view';

export const drawn: MapParts = {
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
};
