import Mapbox, {
  BackgroundLayer,
  CircleLayer as NativeCircleLayer,
  FillLayer as NativeFillLayer,
  Image,
  Images as NativeImages,
  LineLayer as NativeLineLayer,
  LocationPuck,
  type MapState,
  MarkerView as NativeMarkerView,
  ShapeSource as NativeShapeSource,
  SymbolLayer as NativeSymbolLayer,
} from '@rnmapbox/maps';
