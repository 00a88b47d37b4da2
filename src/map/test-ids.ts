import { createTestIDFactory } from '#/foundation/test-ids';

export const MapTestID = createTestIDFactory('map', { menuButton: 'menu-button' });
