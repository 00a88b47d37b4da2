/**
 * Entries laid into the browser's history: more than screens lie on top of each other, fewer than a browser
 * keeps.
 */
const MOST_STEPS = 10;

const stepsOf = (state: { riderAppSteps?: number } | null) => state?.riderAppSteps ?? 0;

/**
 * Keeps the browser's "back" inside the app, which it would leave: the button takes away a history entry of
 * ours first. Browsers respect only entries that were made while the rider touched the page, so each touch
 * lays one, for riders who go back several times in a row.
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
    // The browser's "forward" doesn't open again what the rider has left.
    const isForward = steps > before;
    if (!isForward && !goBack()) history.go(-Math.max(1, steps));
  });
}
