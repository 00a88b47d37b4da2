import type { UnstoredHeader, UserAgentHeader } from './types';

export type * from './types';

export const userAgentHeader: UserAgentHeader = () => ({});

/** Browsers would ask every server first whether the header may come. */
export const unstoredHeader: UnstoredHeader = {};
