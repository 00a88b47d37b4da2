/** The one "now" of the app. Journeys and the local operator move it together. */
let read = () => Date.now();

export const now = () => read();
export const setClock = (clock: () => number) => {
  read = clock;
};
export const resetClock = () => setClock(() => Date.now());
