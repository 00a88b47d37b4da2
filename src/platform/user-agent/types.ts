/** Gives the request header that names the program; none where the program may not name itself. */
export type UserAgentHeader = (name: string) => Record<string, string>;
