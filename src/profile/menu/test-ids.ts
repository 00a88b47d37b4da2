import { createTestIDFactory } from '#/foundation/test-ids';

export const SideMenuTestID = createTestIDFactory('side-menu', {
  headerButton: 'header-button',
  signOutButton: 'sign-out-button',
  versionText: 'version-text',
});

export const sideMenuItemTestID = (element: string) => `side-menu-${element}-item`;
/**
 * The id of an operator's link, by its place in the operator's list, in which links that are switched off count as
 * well.
 */
export const sideMenuCustomLinkTestID = (position: number) => `side-menu-custom-link-${position}-item`;
