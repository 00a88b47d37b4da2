import {
  BackgroundLayer,
  type CameraStop,
  LocationPuck,
  type MapState,
  Camera as NativeCamera,
  CircleLayer as NativeCircleLayer,
  FillLayer as NativeFillLayer,
  Image as NativeImage,
  Images as NativeImages,
  LineLayer as NativeLineLayer,
  MapView as NativeMapView,
  ShapeSource as NativeShapeSource,
  SymbolLayer as NativeSymbolLayer,
  setAccessToken,
} from '@rnmapbox/maps';
import type { GeoJSON, Position } from 'geojson';
import {
  type ComponentProps,
  type ComponentRef,
  createContext,
  useContext,
  useImperativeHandle,
  useMemo,
  useRef,
} from 'react';
import { rememberService, service, styleAddress } from './service';
import type {
  CameraHandle,
  CameraTarget,
  CircleLayerProps,
  FillLayerProps,
  LineLayerProps,
  LngLat,
  MapHandle,
  MapPadding,
  MapParts,
  MapRegion,
  SetMapService,
  SymbolLayerProps,
} from './types';

export type * from './types';

export const setMapService: SetMapService = (changes) => {
  rememberService(changes);
  if (changes.accessToken) setAccessToken(service.accessToken);
};

const place = (position: Position) => position as LngLat;

const readRegion = ({ properties, gestures }: MapState): MapRegion => ({
  center: place(properties.center),
  zoom: properties.zoom,
  bounds: { ne: place(properties.bounds.ne), sw: place(properties.bounds.sw) },
  byRider: gestures.isGestureActive,
});

const topOf = (level: string) => `level:${level}`;

export const MapView: MapParts['MapView'] = (props) => {
  const { ref, styleUrl, levels = [], logo = { left: 8, bottom: 8 }, style, testID, children } = props;
  const { attribution = { right: 8, bottom: 8 }, onPress, onLongPress, onCameraChange, onIdle } = props;
  const view = useRef<ComponentRef<typeof NativeMapView>>(null);
  useImperativeHandle(
    ref,
    (): MapHandle => ({
      getZoom: async () => (await view.current?.getZoom()) ?? 0,
      getCenter: async () => place((await view.current?.getCenter()) ?? [0, 0]),
      getVisibleBounds: async () => {
        const [ne, sw] = (await view.current?.getVisibleBounds()) ?? [];
        return ne && sw ? { ne: place(ne), sw: place(sw) } : null;
      },
    }),
  );
  return (
    <NativeMapView
      ref={view}
      styleURL={styleAddress(styleUrl)}
      style={[{ flex: 1 }, style]}
      testID={testID}
      rotateEnabled={props.rotateEnabled ?? false}
      pitchEnabled={props.pitchEnabled ?? false}
      scrollEnabled={props.scrollEnabled ?? true}
      zoomEnabled={props.zoomEnabled ?? true}
      compassEnabled={props.compassEnabled ?? false}
      scaleBarEnabled={props.scaleBarEnabled ?? false}
      logoEnabled={Boolean(logo)}
      logoPosition={logo || undefined}
      attributionEnabled={Boolean(attribution)}
      attributionPosition={attribution || undefined}
      localizeLabels
      // The map gets no surface of its own on Android: it would cut through the sheets and menus that move
      // over it.
      surfaceView={false}
      onPress={onPress && (({ geometry }) => onPress({ coordinates: place(geometry.coordinates) }))}
      onLongPress={
        onLongPress && (({ geometry }) => onLongPress({ coordinates: place(geometry.coordinates) }))
      }
      onWillStartLoadingMap={props.onLoadStart}
      onDidFinishLoadingMap={props.onLoad}
      onCameraChanged={onCameraChange && ((state) => onCameraChange(readRegion(state)))}
      onMapIdle={onIdle && ((state) => onIdle(readRegion(state)))}
    >
      {levels.map(({ name, index }) => (
        <BackgroundLayer key={name} id={topOf(name)} layerIndex={index} style={{ visibility: 'none' }} />
      ))}
      {children}
    </NativeMapView>
  );
};

const sides = ({ top = 0, right = 0, bottom = 0, left = 0 }: Partial<MapPadding>) => ({
  paddingTop: top,
  paddingRight: right,
  paddingBottom: bottom,
  paddingLeft: left,
});

const asStop = (target: CameraTarget): CameraStop => ({
  centerCoordinate: target.center,
  zoomLevel: target.zoom,
  bounds: target.bounds,
  padding: target.padding && sides(target.padding),
  heading: target.heading,
  pitch: target.pitch,
  animationDuration: target.duration ?? 1000,
  animationMode: target.duration === 0 ? 'none' : target.motion === 'fly' ? 'flyTo' : 'easeTo',
});

export const Camera: MapParts['Camera'] = (props) => {
  const { ref, minZoom, maxZoom, followUser = false, onFollowEnd, ...target } = props;
  const camera = useRef<ComponentRef<typeof NativeCamera>>(null);
  useImperativeHandle(ref, (): CameraHandle => {
    const to = (target: CameraTarget) => camera.current?.setCamera(asStop(target));
    return {
      setCamera: to,
      moveTo: (center, duration) => to({ center, duration }),
      flyTo: (center, duration) => to({ center, duration, motion: 'fly' }),
      zoomTo: (zoom, duration) => to({ zoom, duration }),
      fitBounds: (ne, sw, inset = 0, duration) =>
        to({
          bounds: { ne, sw },
          padding:
            typeof inset === 'number' ? { top: inset, right: inset, bottom: inset, left: inset } : inset,
          duration,
        }),
    };
  }, []);
  // The same target again must not look like a new one, or the map would move back under the rider's finger.
  const key = JSON.stringify(target);
  const placed = useRef(false);
  const stop = useMemo(() => {
    const duration = placed.current ? target.duration : 0;
    if (target.center || target.bounds) placed.current = true;
    return asStop({ ...target, duration });
  }, [key]);
  return (
    <NativeCamera
      ref={camera}
      {...stop}
      minZoomLevel={minZoom}
      maxZoomLevel={maxZoom}
      followUserLocation={followUser}
      followZoomLevel={target.zoom}
      onUserTrackingModeChange={({ nativeEvent }) => {
        if (!nativeEvent.payload.followUserLocation) onFollowEnd?.();
      }}
    />
  );
};

const CurrentSource = createContext<string | undefined>(undefined);

export const ShapeSource: MapParts['ShapeSource'] = ({ id, data, cluster, tapBox, onPress, children }) => (
  <NativeShapeSource
    id={id}
    {...(typeof data === 'string' ? { url: data } : { shape: data as Exclude<GeoJSON, string> })}
    cluster={Boolean(cluster)}
    clusterRadius={cluster?.radius}
    clusterMaxZoomLevel={cluster?.maxZoom}
    clusterProperties={cluster?.properties}
    hitbox={tapBox}
    onPress={
      onPress &&
      (({ features: [feature], coordinates: { longitude, latitude } }) => {
        if (feature) onPress({ feature, coordinates: [longitude, latitude] });
      })
    }
  >
    {/* The library hands the source's id to its nearest children only; layers may stand deeper. */}
    <CurrentSource.Provider value={id}>{children}</CurrentSource.Provider>
  </NativeShapeSource>
);

type AnyLayerProps = SymbolLayerProps | CircleLayerProps | LineLayerProps | FillLayerProps;

function useLayer({ id, style, filter, minZoom, maxZoom, level }: AnyLayerProps) {
  const sourceID = useContext(CurrentSource);
  return {
    id,
    sourceID,
    style: style as object,
    filter: filter as ComponentProps<typeof NativeFillLayer>['filter'],
    minZoomLevel: minZoom,
    maxZoomLevel: maxZoom,
    belowLayerID: level && topOf(level),
  };
}

export const SymbolLayer: MapParts['SymbolLayer'] = (props) => <NativeSymbolLayer {...useLayer(props)} />;
export const CircleLayer: MapParts['CircleLayer'] = (props) => <NativeCircleLayer {...useLayer(props)} />;
export const LineLayer: MapParts['LineLayer'] = (props) => <NativeLineLayer {...useLayer(props)} />;
export const FillLayer: MapParts['FillLayer'] = (props) => <NativeFillLayer {...useLayer(props)} />;

export const Images: MapParts['Images'] = ({ images, onMissing }) => (
  <NativeImages images={images} onImageMissing={onMissing} />
);

export const DrawnImage: MapParts['DrawnImage'] = ({ ref, name, children }) => (
  <NativeImages>
    <NativeImage ref={ref as ComponentProps<typeof NativeImage>['ref']} name={name}>
      {children}
    </NativeImage>
  </NativeImages>
);

export const UserLocation: MapParts['UserLocation'] = () => (
  <LocationPuck puckBearing="heading" puckBearingEnabled />
);
