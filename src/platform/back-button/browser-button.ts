/**
 * The browser's own button would leave the app. It takes away an entry of ours first, and browsers respect
 * only entries that were made while the rider touched the page.
 */
export function followBrowserButton(goBack: () => boolean) {
  const layEntry = () =>
    document.addEventListener('click', () => history.pushState({ isRiderApp: true }, ''), {
      capture: true,
      once: true,
    });
  layEntry();
  window.addEventListener('popstate', () => {
    if (goBack()) layEntry();
    else history.back();
  });
}
