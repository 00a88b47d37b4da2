import { build } from 'esbuild';
import { fromRoot } from './processes.mjs';

/** Both pages draw this, so that only the way there differs. */
const shared = `
  export const town = { center: CENTER, zoom: 12.4 };
  export const street = { center: CENTER, zoom: 15.3 };
  export const none = { type: 'FeatureCollection', features: [] };
  export const dots = {
    color: ['get', 'color'],
    radius: ['interpolate', ['linear'], ['zoom'], 9, 2.5, 15, 6],
  };
  export const pins = { image: 'selectPin', size: 0.8 };
  export const PIN_ZOOM = 14;

  /** From handing over the vehicles until the map rests with all of them on it. */
  export async function show(handOver) {
    const began = performance.now();
    handOver();
    // An earlier rest of the map may still be on its way until the next frame.
    await new Promise(requestAnimationFrame);
    await new Promise((resolve) => { window.onIdle = resolve; });
    return performance.now() - began;
  }

  /** Moves the map a little with every frame and notes how long each took. */
  export async function pan(place, moveTo) {
    const { center: [longitude, latitude], zoom } = place;
    const reach = 0.01 / 2 ** (zoom - town.zoom);
    moveTo(place);
    await new Promise((resolve) => { window.onIdle = resolve; });
    const times = [];
    for (let i = 0, before; i < 24; i++) {
      moveTo({ center: [longitude + reach * Math.sin(i / 9), latitude + reach * Math.sin(i / 6)], zoom });
      const now = await new Promise(requestAnimationFrame);
      if (i > 3) times.push(now - before);
      before = now;
    }
    return times;
  }
`;

const ours = `
  import { useEffect, useRef, useState } from 'react';
  import { AppRegistry } from 'react-native';
  import { Camera, CircleLayer, MapView, ShapeSource, SymbolLayer } from '#/platform/map';
  import { dots, none, pan, PIN_ZOOM, pins, show, street, town } from 'shared';

  function Page() {
    const camera = useRef(null);
    const [data, setData] = useState(none);
    useEffect(() => {
      const moveTo = (place) => camera.current.setCamera({ ...place, duration: 0 });
      window.show = (vehicles) => show(() => setData(vehicles));
      window.panTown = () => pan(town, moveTo);
      window.panStreet = () => pan(street, moveTo);
    }, []);
    return (
      <MapView styleUrl={STYLE} levels={['vehicles']} onIdle={() => window.onIdle?.()}>
        <Camera ref={camera} {...town} />
        <ShapeSource id="vehicles" data={data} onPress={() => {}}>
          <CircleLayer
            id="dots"
            level="vehicles"
            maxZoom={PIN_ZOOM}
            style={{ circleColor: dots.color, circleRadius: dots.radius }}
          />
          <SymbolLayer
            id="pins"
            level="vehicles"
            minZoom={PIN_ZOOM}
            style={{
              iconImage: pins.image,
              iconSize: pins.size,
              iconAnchor: 'bottom',
              iconAllowOverlap: true,
              iconIgnorePlacement: true,
            }}
          />
        </ShapeSource>
      </MapView>
    );
  }
  AppRegistry.registerComponent('page', () => Page);
  AppRegistry.runApplication('page', { rootTag: document.getElementById('root') });
`;

const bare = `
  import maplibre from 'maplibre-gl';
  import 'maplibre-gl/dist/maplibre-gl.css';
  import { dots, none, pan, PIN_ZOOM, pins, show, street, town } from 'shared';

  const map = new maplibre.Map({ container: 'root', style: STYLE, attributionControl: false, ...town });
  map.on('idle', () => window.onIdle?.());
  map.on('load', () => {
    map.addSource('vehicles', { type: 'geojson', data: none });
    map.addLayer({
      id: 'dots',
      type: 'circle',
      source: 'vehicles',
      maxzoom: PIN_ZOOM,
      paint: { 'circle-color': dots.color, 'circle-radius': dots.radius },
    });
    map.addLayer({
      id: 'pins',
      type: 'symbol',
      source: 'vehicles',
      minzoom: PIN_ZOOM,
      layout: {
        'icon-image': pins.image,
        'icon-size': pins.size,
        'icon-anchor': 'bottom',
        'icon-allow-overlap': true,
        'icon-ignore-placement': true,
      },
    });
  });
  window.show = (data) => show(() => map.getSource('vehicles').setData(data));
  window.panTown = () => pan(town, (place) => map.jumpTo(place));
  window.panStreet = () => pan(street, (place) => map.jumpTo(place));
`;

/** The page as the app's web bundle would hold it, in one file with its style sheet. */
async function bundle(contents, { style, center }) {
  const { outputFiles } = await build({
    stdin: { contents, loader: 'tsx', resolveDir: fromRoot() },
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    outdir: '/',
    jsx: 'automatic',
    conditions: ['browser'],
    mainFields: ['browser', 'module', 'main'],
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'],
    alias: { 'react-native': 'react-native-web' },
    loader: { '.js': 'jsx', '.png': 'dataurl', '.ttf': 'dataurl' },
    define: {
      'process.env.NODE_ENV': '"production"',
      'process.env': '{}',
      __DEV__: 'false',
      global: 'globalThis',
      STYLE: JSON.stringify(style),
      CENTER: JSON.stringify(center),
    },
    plugins: [
      {
        name: 'rooms',
        setup({ onResolve, onLoad, resolve }) {
          onResolve({ filter: /^#\// }, ({ path, kind }) =>
            resolve(`./${path.slice(2)}`, { resolveDir: fromRoot('src'), kind }),
          );
          onResolve({ filter: /^shared$/ }, ({ path }) => ({ path, namespace: 'shared' }));
          onLoad({ filter: /./, namespace: 'shared' }, () => ({ contents: shared }));
        },
      },
    ],
  });
  const text = (ending) => outputFiles.find(({ path }) => path.endsWith(ending))?.text ?? '';
  return `<!doctype html><meta name="viewport" content="width=device-width">
    <style>${text('.css')} html, body, #root { margin: 0; height: 100%; display: flex; flex: 1 }</style>
    <div id="root"></div><script>${text('.js').replaceAll('</script', '<\\/script')}</script>`;
}

export const mapPages = async (settings) => ({
  'our layer': await bundle(ours, settings),
  'maplibre alone': await bundle(bare, settings),
});
