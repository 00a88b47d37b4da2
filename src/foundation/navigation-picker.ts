import { showAlert } from '#/platform/alert';
import { canOpenLink, openLink } from '#/platform/links';
import { strings } from './translations';

type Target = [latitude: number, longitude: number];

/** Apps that can lead the rider on foot. A phone says itself which of them it has. */
const apps = [
  {
    name: 'Google Maps',
    test: 'geo://',
    way: ([lat, lng]: Target) => `google.navigation:q=${lat},${lng}&mode=w`,
  },
  {
    name: 'Apple Maps',
    test: 'maps://',
    way: ([lat, lng]: Target) => `maps://?daddr=${lat},${lng}&dirflg=w`,
  },
  { name: 'Waze', test: 'waze://', way: ([lat, lng]: Target) => `waze://?ll=${lat},${lng}&navigate=yes` },
];

const openNavigationApp = (url: string) =>
  openLink(url).catch(() =>
    showAlert({ title: strings('Alert.error'), message: strings('NavigationPicker.openError') }),
  );

/** Hands the way to a navigation app, which the rider chooses where there are several. */
export async function showNavigationPicker(latitude: number, longitude: number) {
  const target: Target = [latitude, longitude];
  const found = [];
  for (const app of apps) if (await canOpenLink(app.test).catch(() => false)) found.push(app);
  if (found.length < 2) return void (await openNavigationApp((found[0] ?? apps[0]).way(target)));
  showAlert({
    title: strings('NavigationPicker.title'),
    message: strings('NavigationPicker.subtitle'),
    buttons: [
      ...found.map(({ name, way }) => ({ text: name, onPress: () => void openNavigationApp(way(target)) })),
      { text: strings('Map.cancel'), style: 'cancel' },
    ],
  });
}
