export type Id = number | string;
/** What the backend takes or gives without the app looking into it. */
export type Fields = Record<string, unknown>;
