type Headers = Record<string, string>;

/** Gives the request header that names the program; none where the program may not name itself. */
export type UserAgentHeader = (name: string) => Headers;
/** Keeps answers out of the store of the phone's network library, which no sign-out would empty. */
export type UnstoredHeader = Headers;
