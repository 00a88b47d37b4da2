/*
 * Looks for navigation apps on the phone, then opens directions at once or lets the rider pick in
 * an alert. Both ways end in `openNavigationApp`, which turns a failed opening into an error alert
 * instead of a rejection.
 */
import { showAlert } from '#/platform/alert';
import { canOpenLink, listNavigationApps, openLink } from '#/platform/links';
import { strings } from '../texts/translations';

const openNavigationApp = (url: string) =>
  openLink(url).catch(() =>
    showAlert({ title: strings('Alert.error'), message: strings('NavigationPicker.openError') }),
  );

/** Hands the way on foot to a navigation app, which the rider chooses where the phone has several. */
export async function showNavigationPicker(latitude: number, longitude: number) {
  const found = [];
  // A probe that rejects counts as false, so one failing app doesn't end the search.
  for (const app of listNavigationApps()) if (await canOpenLink(app.test).catch(() => false)) found.push(app);
  if (found.length < 2) {
    const url = found[0]?.directions(latitude, longitude);
    // With no app found `url` is undefined, and this address is tried anyway.
    await openNavigationApp(url ?? `google.navigation:q=${latitude},${longitude}&mode=w`);
    return;
  }
  showAlert({
    title: strings('NavigationPicker.title'),
    message: strings('NavigationPicker.subtitle'),
    buttons: [
      ...found.map(({ name, directions }) => ({
        text: name,
        onPress: () => void openNavigationApp(directions(latitude, longitude)),
      })),
      { text: strings('Map.cancel'), style: 'cancel' },
    ],
  });
}
