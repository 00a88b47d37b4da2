import { useMap } from '@vis.gl/react-maplibre';
import { Asset } from 'expo-asset';
import type { Map as Engine } from 'maplibre-gl';
import { Fragment, useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { ImageSourcePropType } from 'react-native';
import type { DrawnImageProps, ImagesProps } from '../types';
import { paintView } from './paint-view';

function pictureOf(source: string | ImageSourcePropType): { uri?: string; width?: number } {
  if (typeof source === 'string') return { uri: source };
  if (typeof source === 'number') {
    const { uri, width } = Asset.fromModule(source);
    return { uri, width: width ?? undefined };
  }
  return (Array.isArray(source) ? source[0] : source) ?? {};
}

async function load(map: Engine, name: string, source: string | ImageSourcePropType) {
  const { uri, width } = pictureOf(source);
  if (!uri) return;
  const { data } = await map.loadImage(uri);
  // Another copy of the list may have been faster, or the map may be gone.
  if (!map.style || map.hasImage(name)) return;
  map.addImage(name, data, { pixelRatio: width ? data.width / width : 1 });
}

/** Names that some part of the app brings to a map, drawn yet or not. */
const announced = new WeakMap<Engine, Set<string>>();

function useAnnounced(map: Engine | undefined, names: string[]) {
  useEffect(() => {
    if (!map) return;
    const known = announced.get(map) ?? new Set();
    announced.set(map, known);
    for (const name of names) known.add(name);
  }, [map, names.join('|')]);
}

/** Changes whenever the browser is online again: pictures that it couldn't fetch can be had now. */
function useConnection() {
  const [connection, setConnection] = useState(0);
  useEffect(() => {
    const change = () => setConnection((count) => count + 1);
    window.addEventListener('online', change);
    return () => window.removeEventListener('online', change);
  }, []);
  return connection;
}

/** A new map style forgets every picture that came from outside it. */
function useEachStyle(map: Engine | undefined, run: () => void, dependencies: unknown[]) {
  useEffect(() => {
    if (!map) return;
    run();
    map.on('styledata', run);
    return () => {
      map.off('styledata', run);
    };
  }, [map, ...dependencies]);
}

export function Images({ images = {}, onMissing }: ImagesProps) {
  const map = useMap().current?.getMap();
  const connection = useConnection();
  const loading = useRef(new Set<string>());
  const latest = useRef({ images, onMissing });
  latest.current = { images, onMissing };
  useAnnounced(map, Object.keys(images));

  useEachStyle(map, () => {
    if (!map?.style) return;
    for (const [name, source] of Object.entries(latest.current.images)) {
      if (loading.current.has(name) || map.hasImage(name)) continue;
      loading.current.add(name);
      // A picture that can't be had leaves its symbols without one; the next style change asks again.
      load(map, name, source)
        .catch(() => latest.current.onMissing?.(name))
        .finally(() => loading.current.delete(name));
    }
  }, [JSON.stringify(images), connection]);

  useEffect(() => {
    // Names that were reported as missing: every tile of the map asks for them anew.
    const told = new Set<string>();
    const miss = ({ id }: { id: string }) => {
      if (!map || told.has(id) || announced.get(map)?.has(id)) return;
      told.add(id);
      latest.current.onMissing?.(id);
    };
    map?.on('styleimagemissing', miss);
    return () => {
      map?.off('styleimagemissing', miss);
    };
  }, [map]);
  return null;
}

export function DrawnImage({ ref, name, children }: DrawnImageProps) {
  const map = useMap().current?.getMap();
  const connection = useConnection();
  const frame = useRef<HTMLDivElement>(null);
  useAnnounced(map, [name]);

  const paint = async () => {
    const view = frame.current?.firstElementChild;
    const picture = await (view && paintView(view))?.catch(() => undefined);
    if (!picture || !map?.style || !frame.current) return;
    if (!map.hasImage(name)) {
      map.addImage(name, picture.pixels, { pixelRatio: picture.scale });
      return;
    }
    // The picture is updated in place: removing and adding it would change the map's style, and each such
    // change draws every picture again.
    map.updateImage(name, picture.pixels);
    map.triggerRepaint();
  };
  // Several changes close together are drawn once: the pictures in a view load one after another.
  const next = useRef<ReturnType<typeof setTimeout>>(undefined);
  const draw = () => {
    next.current ??= setTimeout(() => {
      next.current = undefined;
      paint();
    }, 50);
  };
  useEffect(() => () => clearTimeout(next.current), []);
  useImperativeHandle(ref, () => ({ refresh: draw }));

  useEffect(() => {
    const view = frame.current;
    if (!view) return;
    // A picture's "load" event doesn't bubble; only capturing listeners hear it.
    view.addEventListener('load', draw, true);
    // A view under another screen has no size and can't be drawn until it gets one.
    const size = new ResizeObserver(draw);
    size.observe(view);
    return () => {
      view.removeEventListener('load', draw, true);
      size.disconnect();
    };
  }, [map, name]);

  useEachStyle(map, () => {
    if (map?.style && !map.hasImage(name)) draw();
  }, [name]);
  return (
    <div ref={frame} style={{ position: 'absolute', left: -9999, top: 0, pointerEvents: 'none' }}>
      <Fragment key={connection}>{children}</Fragment>
    </div>
  );
}
