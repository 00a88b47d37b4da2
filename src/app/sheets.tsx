import type { ComponentType, PropsWithChildren } from 'react';
import type { SheetRoute } from '#/map/sheets';
import { ComingSoonSheet } from '#/map/sheets/coming-soon';
import { SheetStackProvider } from '#/map/sheets/provider';
import { sheetRules } from '#/map/sheets/rules';

/** The sheet behind each route name. One without a line tells the rider that it is still to come. */
const sheets: { [route in SheetRoute]?: ComponentType } = {};

const screens = sheetRules.map((rule) => ({ ...rule, component: sheets[rule.name] ?? ComingSoonSheet }));

/** Keeps the open sheets, also while another screen covers the map. Everything below it can open and close them. */
export const BottomSheetStack = ({ children }: PropsWithChildren) => (
  <SheetStackProvider screens={screens}>{children}</SheetStackProvider>
);
