import 'maplibre-gl/dist/maplibre-gl.css';
import {
  AttributionControl,
  type MapLayerMouseEvent,
  type MapRef,
  Map as MapSurface,
  NavigationControl,
  ScaleControl,
} from '@vis.gl/react-maplibre';
import type { Map as Engine, GeoJSONSource, PointLike } from 'maplibre-gl';
import { useImperativeHandle, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { handles } from '../../browser/handles';
import { styleAddress } from '../service';
import type { LngLat, MapHandle, MapRegion, MapViewProps } from '../types';
import { Levels } from './layers';
import { type TapTarget, TapTargets } from './tap-targets';
import { frontHit, originalOf, withoutRecords } from './taps';

// The engine is loaded by itself, so that pages without a map neither load nor start it.
let engine: ReturnType<typeof load> | undefined;

async function load() {
  const library = await import('maplibre-gl');
  return {
    ...library,
    /** Changes its layers as it is told. It would check the whole style each time, while a rider waits for a sheet. */
    Map: class extends library.Map {
      override setFilter(...[layer, filter, options]: Parameters<Engine['setFilter']>) {
        return super.setFilter(layer, filter, { validate: false, ...options });
      }
    },
  };
}

export const loadEngine = () => {
  engine ??= load().catch((error) => {
    engine = undefined;
    throw error;
  });
  return engine;
};

export function readRegion(map: Engine, byRider = false): MapRegion {
  const bounds = map.getBounds();
  return {
    center: map.getCenter().toArray() as LngLat,
    zoom: map.getZoom(),
    bounds: {
      ne: bounds.getNorthEast().toArray() as LngLat,
      sw: bounds.getSouthWest().toArray() as LngLat,
    },
    byRider,
  };
}

/** What a tap means, of all sources that take taps. The engine is asked once for each size of their hit boxes. */
function featureUnder(map: Engine, { x, y }: MapLayerMouseEvent['point'], targets: Iterable<TapTarget>) {
  const owners = new Map<string, TapTarget>();
  const bySize = new Map<string, string[]>();
  for (const target of targets) {
    const { width, height } = target.box;
    const layers = [...target.layers].filter((layer) => map.getLayer(layer));
    for (const layer of layers) owners.set(layer, target);
    const size = `${width}/${height}`;
    bySize.set(size, [...(bySize.get(size) ?? []), ...layers]);
  }
  const find = (layers: string[], width?: number, height = 0) => {
    if (!layers.length) return [];
    const area: PointLike | [PointLike, PointLike] = width
      ? [
          [x - width / 2, y - height / 2],
          [x + width / 2, y + height / 2],
        ]
      : [x, y];
    return map.queryRenderedFeatures(area, { layers }).map((feature) => ({
      target: owners.get(feature.layer.id) as TapTarget,
      layer: feature.layer.id,
      exact: !width,
      feature,
    }));
  };
  const under = find([...owners.keys()]);
  const near = [...bySize].flatMap(([size, layers]) => {
    const [width = 0, height = 0] = size.split('/').map(Number);
    // A box of one pixel is the point itself.
    return Math.max(width, height) > 1 ? find(layers, width, height) : [];
  });
  return frontHit([...under, ...near], map.getLayersOrder());
}

/** Who wants no movement gets names and pins at once, which also saves drawing them several times. */
const isStill = window.matchMedia?.('(prefers-reduced-motion: reduce)').matches;

export function MapView(props: MapViewProps) {
  const { ref, styleUrl, levels, logo: _logo, attribution = { right: 8, bottom: 8 }, style, testID } = props;
  const { rotateEnabled = false, pitchEnabled = false, scrollEnabled = true, zoomEnabled = true } = props;
  const surface = useRef<MapRef>(null);
  const [targets] = useState(() => new Map<string, TapTarget>());
  const mapStyle = useMemo(() => styleAddress(styleUrl), [styleUrl]);

  useImperativeHandle(ref, (): MapHandle => {
    const read = async () => surface.current && readRegion(surface.current.getMap());
    return {
      getZoom: async () => (await read())?.zoom ?? 0,
      getCenter: async () => (await read())?.center ?? [0, 0],
      getVisibleBounds: async () => (await read())?.bounds ?? null,
    };
  });

  const press = (event: MapLayerMouseEvent, isRepeated = false) => {
    const { target: map, point, lngLat, originalEvent } = event;
    // Views that stand on the map take their own taps.
    if ((originalEvent.target as Element).closest('.maplibregl-marker')) return;
    const coordinates = lngLat.toArray() as LngLat;
    let hit: ReturnType<typeof featureUnder>;
    try {
      hit = featureUnder(map, point, targets.values());
    } catch (error) {
      if (isRepeated) throw error;
      // Pictures that come while the engine lays out a source can make it forget the features that it has
      // drawn. With their data set anew it knows them again, and the tap is tried once more.
      for (const [id, { data }] of targets) map.getSource<GeoJSONSource>(id)?.setData(withoutRecords(data()));
      map.once('idle', () => press(event, true));
      return;
    }
    if (hit) hit.target.press({ coordinates, feature: originalOf(hit.feature, hit.target.data()) });
    else props.onPress?.({ coordinates });
  };

  return (
    // A map that was made beneath another screen has no size until it is told.
    <View onLayout={() => surface.current?.resize()} style={[{ flex: 1 }, style]} testID={testID}>
      <MapSurface
        ref={surface}
        mapLib={loadEngine()}
        mapStyle={mapStyle}
        attributionControl={false}
        fadeDuration={isStill ? 0 : 150}
        dragPan={scrollEnabled}
        scrollZoom={zoomEnabled}
        doubleClickZoom={zoomEnabled}
        touchZoomRotate={zoomEnabled}
        dragRotate={rotateEnabled}
        pitchWithRotate={pitchEnabled}
        touchPitch={pitchEnabled}
        maxPitch={pitchEnabled ? 60 : 0}
        onClick={(event) => press(event)}
        onContextMenu={({ lngLat }) => props.onLongPress?.({ coordinates: lngLat.toArray() as LngLat })}
        onLoad={({ target }) => {
          handles.map = target;
          // The keyboard moves the map until something stands in its middle; Enter taps there.
          target.getCanvas().addEventListener('keydown', (originalEvent) => {
            if (originalEvent.key !== 'Enter') return;
            const lngLat = target.getCenter();
            target.fire('click', { lngLat, point: target.project(lngLat), originalEvent });
          });
          if (!rotateEnabled) {
            target.touchZoomRotate.disableRotation();
            target.keyboard.disableRotation();
          }
          props.onLoad?.();
        }}
        onMove={({ target, originalEvent }) =>
          props.onCameraChange?.(readRegion(target, Boolean(originalEvent)))
        }
        onIdle={({ target }) => props.onIdle?.(readRegion(target))}
      >
        <Start onStart={props.onLoadStart} />
        <TapTargets.Provider value={targets}>
          <Levels levels={levels} />
          {props.children}
        </TapTargets.Provider>
        {attribution && (
          <AttributionControl
            compact
            position="bottom-right"
            style={{ margin: `0 ${attribution.right}px ${attribution.bottom}px 0` }}
          />
        )}
        {props.compassEnabled && <NavigationControl showZoom={false} position="top-right" />}
        {props.scaleBarEnabled && <ScaleControl position="top-left" />}
      </MapSurface>
    </View>
  );
}

/** Calls `onStart` with its first drawing: that is when the map exists and begins to load. */
function Start({ onStart }: { onStart?: () => void }) {
  useState(() => onStart && queueMicrotask(onStart));
  return null;
}
