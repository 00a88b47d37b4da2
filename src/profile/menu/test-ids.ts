import { createTestIDFactory } from '#/foundation/test-ids';

export const SideMenuTestID = createTestIDFactory('side-menu', {
  headerButton: 'header-button',
  signOutButton: 'sign-out-button',
  versionText: 'version-text',
});

export const sideMenuItemTestID = (element: string) => `side-menu-${element}-item`;
/** Positions are those of the operator's list, links that it has switched off included. */
export const sideMenuCustomLinkTestID = (position: number) => `side-menu-custom-link-${position}-item`;
