import type { UnstoredHeader, UserAgentHeader } from './types';

export type * from './types';

export const userAgentHeader: UserAgentHeader = (name) => ({ 'User-Agent': name });

export const unstoredHeader: UnstoredHeader = { 'Cache-Control': 'no-store' };
