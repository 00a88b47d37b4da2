import type { UserAgentHeader } from './types';

export type * from './types';

export const userAgentHeader: UserAgentHeader = () => ({});
