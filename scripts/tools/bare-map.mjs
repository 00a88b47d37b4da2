import { build } from 'esbuild';
import { fromRoot } from './processes.mjs';

const page = `
  import maplibre from 'maplibre-gl';
  import 'maplibre-gl/dist/maplibre-gl.css';

  /** All that the app's map draws, still without vehicles. */
  window.prepare = async ({ style, pictures }) => {
    const map = new maplibre.Map({ container: 'root', style, attributionControl: false, fadeDuration: 150 });
    await map.once('style.load');
    for (const { id, width, height, bytes, look } of pictures) {
      if (map.hasImage(id)) continue;
      const data = Uint8ClampedArray.from(atob(bytes), (byte) => byte.charCodeAt(0));
      map.addImage(id, { width, height, data }, look);
    }
    await map.once('idle');
    window.map = map;
  };
  window.show = (vehicles) => map.getSource('vehicles').setData(vehicles);
`;

/** A page that holds nothing but the map's engine, in one file with its style sheet. */
export async function bareMap() {
  const { outputFiles } = await build({
    stdin: { contents: page, resolveDir: fromRoot() },
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    outdir: '/',
  });
  const text = (ending) => outputFiles.find(({ path }) => path.endsWith(ending))?.text ?? '';
  return `<!doctype html><meta name="viewport" content="width=device-width">
    <style>${text('.css')} html, body, #root { margin: 0; height: 100% }</style>
    <div id="root"></div><script>${text('.js').replaceAll('</script', '<\\/script')}</script>`;
}
