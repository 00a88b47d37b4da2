import type { UserAgentHeader } from './types';

export type * from './types';

export const userAgentHeader: UserAgentHeader = (name) => ({ 'User-Agent': name });
