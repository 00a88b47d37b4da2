import { isRtlSet } from '#/foundation/layout-direction';

/** The icon of rows that lead on. */
export const forwardArrow = () => (isRtlSet() ? 'arrows-left-long' : 'arrows-right-long');
