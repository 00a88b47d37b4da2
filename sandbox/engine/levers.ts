/** Something in town that a person on the control page, or a test, can make happen. */
export interface Lever {
  /** The place or thing, such as "Market Square". */
  name: string;
  /** The present state of the place or thing, in a few words. */
  now: string;
  /** What can be made to happen, by the words on its button. */
  moves: Record<string, () => void>;
}

/** Levers by heading, such as "Docking stations". */
export type Levers = Record<string, Lever[]>;
