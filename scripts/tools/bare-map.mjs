import { build } from 'esbuild';
import { fromRoot } from './processes.mjs';

const page = `
  import maplibre from 'maplibre-gl';
  import 'maplibre-gl/dist/maplibre-gl.css';

  const map = new maplibre.Map({ container: 'root', style: STYLE, attributionControl: false, fadeDuration: 150 });
  map.on('load', () => { window.map = map; });

  /** The app's own layers and pictures, still without vehicles. */
  window.prepare = async ({ source, layers, icons }) => {
    for (const icon of icons) {
      // The operator that named it may have had another address.
      const { data } = await map.loadImage(new URL(icon, location.href).pathname);
      map.addImage(icon, data);
    }
    map.addSource('vehicles', { ...source, data: { type: 'FeatureCollection', features: [] } });
    for (const layer of layers) map.addLayer(layer);
  };
  window.show = (vehicles) => map.getSource('vehicles').setData(vehicles);
`;

/** A page that holds nothing but the map's engine, in one file with its style sheet. */
export async function bareMap(style) {
  const { outputFiles } = await build({
    stdin: { contents: page, resolveDir: fromRoot() },
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    outdir: '/',
    define: { STYLE: JSON.stringify(style) },
  });
  const text = (ending) => outputFiles.find(({ path }) => path.endsWith(ending))?.text ?? '';
  return `<!doctype html><meta name="viewport" content="width=device-width">
    <style>${text('.css')} html, body, #root { margin: 0; height: 100% }</style>
    <div id="root"></div><script>${text('.js').replaceAll('</script', '<\\/script')}</script>`;
}
