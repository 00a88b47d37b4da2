export type Id = number | string;
/** A record that goes to the backend or comes from it without the app looking into it. */
export type Fields = Record<string, unknown>;
