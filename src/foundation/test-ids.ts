/** The names by which tests find the elements of one screen: "map" and "close-button" give "map-close-button". */
export const createTestIDFactory = <Name extends string>(prefix: string, names: Record<Name, string>) =>
  Object.fromEntries(Object.entries(names).map(([key, name]) => [key, `${prefix}-${name}`])) as Record<
    Name,
    string
  >;
