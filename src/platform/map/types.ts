import type { Feature, FeatureCollection, Geometry, Point } from 'geojson';
import type { ReactElement, ReactNode, Ref } from 'react';
import type { ImageSourcePropType, StyleProp, ViewStyle } from 'react-native';

/** Longitude first, as in GeoJSON. */
export type LngLat = [longitude: number, latitude: number];

export interface MapBounds {
  ne: LngLat;
  sw: LngLat;
}
export interface MapPadding {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/** An expression of the map style language, such as `['get', 'icon']`. Both engines read the same. */
export type MapExpression = [operator: string, ...rest: unknown[]];
export type Styled<Value> = Value | MapExpression;

/** What the camera shows. */
export interface MapRegion {
  center: LngLat;
  zoom: number;
  bounds: MapBounds;
  /** Whether the rider's fingers move the map just now. */
  byRider: boolean;
}

export interface MapTap {
  coordinates: LngLat;
}
export interface FeatureTap extends MapTap {
  /**
   * The feature as it was given to the source, its records whole. Clusters have `cluster` and `point_count`.
   */
  feature: Feature;
}

export interface MapHandle {
  getZoom(): Promise<number>;
  getCenter(): Promise<LngLat>;
  /** The area that the map shows; null while nothing is drawn yet. */
  getVisibleBounds(): Promise<MapBounds | null>;
}

export interface MapLevel {
  name: string;
  /**
   * A place in the map style's own list of layers; without one, above the whole style. Where names begin
   * sooner, browsers put the level below them; phones can't look into the style.
   */
  index?: number;
}

export interface MapViewProps {
  ref?: Ref<MapHandle>;
  /** "mapbox://styles/" and a style's id, or any web address of a style. */
  styleUrl: string;
  /**
   * The map's levels from the ground up. A layer put into a level stays above all lower levels, whatever
   * comes and goes; layers without a level lie on top in the order in which they appear.
   */
  levels?: readonly MapLevel[];
  /**
   * Turning the map is off unless said, like pitch, compass and scale: riders lose north without noticing.
   */
  rotateEnabled?: boolean;
  pitchEnabled?: boolean;
  scrollEnabled?: boolean;
  zoomEnabled?: boolean;
  compassEnabled?: boolean;
  scaleBarEnabled?: boolean;
  /** Place of the logo, in points from the lower left corner; false hides it. */
  logo?: false | { left: number; bottom: number };
  /** Place of the attribution, in points from the lower right corner; false hides it. */
  attribution?: false | { right: number; bottom: number };
  /** Called for a tap that no feature took. */
  onPress?: (tap: MapTap) => void;
  onLongPress?: (tap: MapTap) => void;
  onLoadStart?: () => void;
  onLoad?: () => void;
  /** Called with every frame while the camera moves. */
  onCameraChange?: (region: MapRegion) => void;
  /** Called when the camera rests and everything is drawn. */
  onIdle?: (region: MapRegion) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

export interface CameraTarget {
  center?: LngLat;
  zoom?: number;
  /** An area to show, in place of centre and zoom. */
  bounds?: MapBounds;
  padding?: Partial<MapPadding>;
  heading?: number;
  pitch?: number;
  /** Milliseconds; 0 jumps. */
  duration?: number;
  /** A flight rises on long ways and comes down at the end. */
  motion?: 'ease' | 'fly';
}

export interface CameraHandle {
  setCamera(target: CameraTarget): void;
  /** Moves the map and keeps its zoom. */
  moveTo(center: LngLat, duration?: number): void;
  flyTo(center: LngLat, duration?: number): void;
  zoomTo(zoom: number, duration?: number): void;
  fitBounds(ne: LngLat, sw: LngLat, padding?: number | Partial<MapPadding>, duration?: number): void;
}

/**
 * The camera moves whenever one of its target's values changes; the first position is taken without a
 * movement.
 */
export interface CameraProps extends CameraTarget {
  ref?: Ref<CameraHandle>;
  minZoom?: number;
  maxZoom?: number;
  /** Keeps the rider in the middle until the map is moved by hand. */
  followUser?: boolean;
  onFollowEnd?: () => void;
}

export interface ShapeSourceProps {
  id: string;
  /** GeoJSON, or the address of some. Expressions read a feature's plain values and lists, not its records. */
  data: FeatureCollection | Feature | Geometry | string;
  cluster?: {
    /** Points within which features join; 50 unless said. */
    radius?: number;
    /** The last zoom that still joins them. */
    maxZoom?: number;
    /** Sums over a cluster's members, each `[operator, expression]`. */
    properties?: Record<string, [operator: string, value: MapExpression]>;
  };
  /** The finger's size, in points; 44 by 44 unless said. */
  tapBox?: { width: number; height: number };
  /**
   * Called for a tap on one of the source's features. Only the source whose feature lies in front gets the
   * tap, and the map itself doesn't.
   */
  onPress?: (tap: FeatureTap) => void;
  children?: ReactNode;
}

interface LayerProps<Style> {
  id: string;
  style?: Style;
  filter?: MapExpression;
  /** The lowest zoom at which the layer shows. */
  minZoom?: number;
  /** The zoom from which on the layer is hidden again. */
  maxZoom?: number;
  /** The name of one of the map's `levels`. */
  level?: string;
}

type Visibility = 'visible' | 'none';
type Anchor =
  'center' | 'left' | 'right' | 'top' | 'bottom' | 'top-left' | 'top-right' | 'bottom-left' | 'bottom-right';
type Alignment = 'map' | 'viewport' | 'auto';

export interface SymbolStyle {
  visibility?: Visibility;
  symbolPlacement?: 'point' | 'line' | 'line-center';
  symbolSortKey?: Styled<number>;
  symbolZOrder?: 'auto' | 'viewport-y' | 'source';
  iconImage?: Styled<string>;
  iconSize?: Styled<number>;
  iconAnchor?: Styled<Anchor>;
  iconOffset?: Styled<[number, number]>;
  iconRotate?: Styled<number>;
  iconPadding?: Styled<number>;
  iconAllowOverlap?: boolean;
  iconIgnorePlacement?: boolean;
  iconOptional?: boolean;
  iconPitchAlignment?: Alignment;
  iconRotationAlignment?: Alignment;
  iconOpacity?: Styled<number>;
  iconColor?: Styled<string>;
  iconHaloColor?: Styled<string>;
  iconHaloWidth?: Styled<number>;
  iconHaloBlur?: Styled<number>;
  iconTranslate?: Styled<[number, number]>;
  textField?: Styled<string>;
  textFont?: Styled<string[]>;
  textSize?: Styled<number>;
  textAnchor?: Styled<Anchor>;
  textOffset?: Styled<[number, number]>;
  textJustify?: Styled<'auto' | 'left' | 'center' | 'right'>;
  textMaxWidth?: Styled<number>;
  textLetterSpacing?: Styled<number>;
  textPadding?: Styled<number>;
  textAllowOverlap?: boolean;
  textIgnorePlacement?: boolean;
  textOptional?: boolean;
  textPitchAlignment?: Alignment;
  textOpacity?: Styled<number>;
  textColor?: Styled<string>;
  textHaloColor?: Styled<string>;
  textHaloWidth?: Styled<number>;
  textTranslate?: Styled<[number, number]>;
}

export interface CircleStyle {
  visibility?: Visibility;
  circleSortKey?: Styled<number>;
  circleRadius?: Styled<number>;
  circleColor?: Styled<string>;
  circleOpacity?: Styled<number>;
  circleBlur?: Styled<number>;
  circleStrokeWidth?: Styled<number>;
  circleStrokeColor?: Styled<string>;
  circleStrokeOpacity?: Styled<number>;
  circleTranslate?: Styled<[number, number]>;
  circlePitchAlignment?: 'map' | 'viewport';
}

export interface LineStyle {
  visibility?: Visibility;
  lineCap?: 'butt' | 'round' | 'square';
  lineJoin?: 'bevel' | 'round' | 'miter';
  lineColor?: Styled<string>;
  lineWidth?: Styled<number>;
  lineOpacity?: Styled<number>;
  lineBlur?: Styled<number>;
  lineOffset?: Styled<number>;
  lineDasharray?: number[];
}

export interface FillStyle {
  visibility?: Visibility;
  fillColor?: Styled<string>;
  fillOpacity?: Styled<number>;
  fillOutlineColor?: Styled<string>;
  fillAntialias?: boolean;
}

export type SymbolLayerProps = LayerProps<SymbolStyle>;
export type CircleLayerProps = LayerProps<CircleStyle>;
export type LineLayerProps = LayerProps<LineStyle>;
export type FillLayerProps = LayerProps<FillStyle>;

export interface ImagesProps {
  /** Pictures by name: a web address, or a picture of the app's own. A name may be the address itself. */
  images?: Record<string, string | ImageSourcePropType>;
  /** Called when a layer asks for a name that neither this list nor the map style has. */
  onMissing?: (name: string) => void;
}

export interface DrawnImageHandle {
  /** Draws the picture again, as when something inside it has loaded. */
  refresh(): void;
}
export interface DrawnImageProps {
  ref?: Ref<DrawnImageHandle>;
  name: string;
  /** One view of fixed size. The browser draws its pictures, colours and round corners, no text. */
  children: ReactElement;
}

export interface MapService {
  /** The token for the map service. An empty text is ignored: the token in use stays. */
  accessToken?: string;
  /** Where "mapbox://" styles come from, when not from the platform itself. */
  url?: string;
}

export interface MapParts {
  MapView: (props: MapViewProps) => ReactElement | null;
  Camera: (props: CameraProps) => ReactElement | null;
  ShapeSource: (props: ShapeSourceProps) => ReactElement | null;
  SymbolLayer: (props: SymbolLayerProps) => ReactElement | null;
  CircleLayer: (props: CircleLayerProps) => ReactElement | null;
  LineLayer: (props: LineLayerProps) => ReactElement | null;
  FillLayer: (props: FillLayerProps) => ReactElement | null;
  Images: (props: ImagesProps) => ReactElement | null;
  /** A picture for symbol layers, drawn from a view. */
  DrawnImage: (props: DrawnImageProps) => ReactElement | null;
  /** Where the rider stands and which way the device looks. */
  UserLocation: () => ReactElement | null;
}

export type SetMapService = (service: MapService) => void;
export type PointFeature = Feature<Point>;
