import { isRtlSet } from '#/foundation/texts/layout-direction';

/** The icon of rows that lead on. */
export const forwardArrow = () => (isRtlSet() ? 'arrows-left-long' : 'arrows-right-long');
