export type Appearance = 'light' | 'dark';

/** What the rider has set for the whole phone, or the app for itself; null when nobody says. */
export type UseAppearance = () => Appearance | null;
/** Sets light or dark for the whole app, until the app ends. */
export type SetAppearance = (appearance: Appearance) => void;
