/** More screens than lie on top of each other, and fewer entries than a browser keeps. */
const MOST_STEPS = 10;

const stepsOf = (state: { riderAppSteps?: number } | null) => state?.riderAppSteps ?? 0;

/**
 * The browser's own button would leave the app. It takes away an entry of ours first, and browsers respect
 * only entries that were made while the rider touched the page. So each touch lays one, for riders who go back
 * several times in a row.
 */
export function followBrowserButton(goBack: () => boolean) {
  let steps = stepsOf(history.state);
  document.addEventListener(
    'click',
    () => {
      if (steps < MOST_STEPS) history.pushState({ riderAppSteps: ++steps }, '');
    },
    { capture: true },
  );
  window.addEventListener('popstate', ({ state }) => {
    const before = steps;
    steps = stepsOf(state);
    // What the rider has left doesn't open again by the way forward.
    const isForward = steps > before;
    if (!isForward && !goBack()) history.go(-Math.max(1, steps));
  });
}
