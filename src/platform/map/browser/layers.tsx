import { Layer, type LayerProps, Source, useMap } from '@vis.gl/react-maplibre';
import type { Map as Engine } from 'maplibre-gl';
import { createContext, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type {
  CircleLayerProps,
  FillLayerProps,
  LineLayerProps,
  MapLevel,
  ShapeSourceProps,
  SymbolLayerProps,
} from '../types';
import { splitStyle } from './layer-style';
import { TapTargets } from './tap-targets';
import { withoutRecords } from './taps';

const topOf = (level: string) => `level:${level}`;

/** The layer of the map style above a level: the one at its index, or the first with names if that lies lower. */
function layerAbove(map: Engine | undefined, index: number) {
  const layers = map?.style?.stylesheet?.layers ?? [];
  const names = layers.findIndex(({ type }) => type === 'symbol');
  return layers[names < 0 ? index : Math.min(names, index)]?.id;
}

/**
 * Marks the top of each level by an invisible layer, which is there before anything that belongs into the
 * level.
 */
export function Levels({ levels = [] }: { levels?: readonly MapLevel[] }) {
  const map = useMap().current?.getMap();
  const read = () =>
    levels.map(({ index }) => (index === undefined ? '' : (layerAbove(map, index) ?? ''))).join('\n');
  const [above, setAbove] = useState(read);
  const latest = useRef(read);
  latest.current = read;
  useEffect(() => {
    const look = () => setAbove(latest.current());
    look();
    map?.on('styledata', look);
    return () => {
      map?.off('styledata', look);
    };
  }, [map]);
  const places = above.split('\n');
  return levels.map(({ name }, place) => (
    <Layer
      key={name}
      id={topOf(name)}
      type="background"
      layout={{ visibility: 'none' }}
      beforeId={places[place] || undefined}
    />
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

type AnyLayerProps = SymbolLayerProps | CircleLayerProps | LineLayerProps | FillLayerProps;

function MapLayer({ type, ...props }: AnyLayerProps & { type: LayerProps['type'] }) {
  const { id, style, filter, minZoom = 0, maxZoom = 24, level } = props;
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

  const layer = {
    id,
    type,
    source: source.id,
    minzoom: minZoom,
    maxzoom: maxZoom,
    ...look.current.parts,
    ...(filter && { filter }),
    ...(level && { beforeId: topOf(level) }),
  };
  return <Layer {...(layer as LayerProps)} />;
}

export const SymbolLayer = (props: SymbolLayerProps) => <MapLayer type="symbol" {...props} />;
export const CircleLayer = (props: CircleLayerProps) => <MapLayer type="circle" {...props} />;
export const LineLayer = (props: LineLayerProps) => <MapLayer type="line" {...props} />;
export const FillLayer = (props: FillLayerProps) => <MapLayer type="fill" {...props} />;
