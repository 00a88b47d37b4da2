import { Layer, type LayerProps, Source, useMap } from '@vis.gl/react-maplibre';
import type { Map as Engine } from 'maplibre-gl';
import { createContext, useContext, useEffect, useMemo, useRef } from 'react';
import type {
  CircleLayerProps,
  FillLayerProps,
  LineLayerProps,
  ShapeSourceProps,
  SymbolLayerProps,
} from '../types';
import { splitStyle } from './layer-style';
import { TapTargets } from './tap-targets';
import { withoutRecords } from './taps';

const topOf = (level: string) => `level:${level}`;
const MAP_STYLE = topOf('the map style');

/** One invisible layer at the top of each level, there before anything that belongs into it. */
export function Levels({ names = [] }: { names?: readonly string[] }) {
  return [MAP_STYLE, ...names.map(topOf)].map((id) => (
    <Layer key={id} id={id} type="background" layout={{ visibility: 'none' }} />
  ));
}

const CurrentSource = createContext<{ id: string; layers: Set<string> } | null>(null);

const FINGER = { width: 44, height: 44 };

export function ShapeSource({ id, data, cluster, tapBox = FINGER, onPress, children }: ShapeSourceProps) {
  const targets = useContext(TapTargets);
  const source = useMemo(() => ({ id, layers: new Set<string>() }), [id]);
  const latest = useRef({ data, onPress });
  latest.current = { data, onPress };

  const takesTaps = Boolean(onPress);
  const { width, height } = tapBox;
  useEffect(() => {
    if (!takesTaps) return;
    targets.set(id, {
      layers: source.layers,
      box: { width, height },
      data: () => latest.current.data,
      press: (tap) => latest.current.onPress?.(tap),
    });
    return () => {
      targets.delete(id);
    };
  }, [targets, id, source, takesTaps, width, height]);

  const drawn = useMemo(() => withoutRecords(data), [data]);
  return (
    <Source
      id={id}
      type="geojson"
      data={drawn}
      generateId
      {...(cluster && {
        cluster: true,
        clusterRadius: cluster.radius ?? 50,
        ...(cluster.maxZoom !== undefined && { clusterMaxZoom: cluster.maxZoom }),
        ...(cluster.properties && { clusterProperties: cluster.properties }),
      })}
    >
      {/* The library hands the source's id to its nearest children only; layers may stand deeper. */}
      <CurrentSource.Provider value={source}>{children}</CurrentSource.Provider>
    </Source>
  );
}

/** The layer of the map style that a layer with this index comes before. */
function placeInStyle(map: Engine | undefined, index: number) {
  const place = map?.style?.stylesheet?.layers[index]?.id;
  return place && map.getLayer(place) ? place : MAP_STYLE;
}

type AnyLayerProps = SymbolLayerProps | CircleLayerProps | LineLayerProps | FillLayerProps;

function MapLayer({ type, ...props }: AnyLayerProps & { type: LayerProps['type'] }) {
  const { id, style, filter, minZoom = 0, maxZoom = 24, level, index } = props;
  const { current: map } = useMap();
  const source = useContext(CurrentSource);
  if (!source) throw new Error(`The layer "${id}" stands outside a source`);

  useEffect(() => {
    source.layers.add(id);
    return () => {
      source.layers.delete(id);
    };
  }, [source, id]);

  const look = useRef({ key: '', parts: splitStyle() });
  const key = JSON.stringify(style);
  if (look.current.key !== key) look.current = { key, parts: splitStyle(style) };

  const beforeId = level
    ? topOf(level)
    : index === undefined
      ? undefined
      : placeInStyle(map?.getMap(), index);
  const layer = {
    id,
    type,
    source: source.id,
    minzoom: minZoom,
    maxzoom: maxZoom,
    ...look.current.parts,
    ...(filter && { filter }),
    ...(beforeId && { beforeId }),
  };
  return <Layer {...(layer as LayerProps)} />;
}

export const SymbolLayer = (props: SymbolLayerProps) => <MapLayer type="symbol" {...props} />;
export const CircleLayer = (props: CircleLayerProps) => <MapLayer type="circle" {...props} />;
export const LineLayer = (props: LineLayerProps) => <MapLayer type="line" {...props} />;
export const FillLayer = (props: FillLayerProps) => <MapLayer type="fill" {...props} />;
