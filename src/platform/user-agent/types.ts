/** The request header that names the program. Empty where the program may not name itself. */
export type UserAgentHeader = (name: string) => Record<string, string>;
