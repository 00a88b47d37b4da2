import type { PropsWithChildren } from 'react';
import { ComingSoonSheet } from './coming-soon';
import { SheetStackProvider } from './provider';
import { sheetRules } from './rules';
import { sheets } from './screens';

const screens = sheetRules.map((rule) => ({ ...rule, component: sheets[rule.name] ?? ComingSoonSheet }));

/** Keeps the open sheets, also while another screen covers the map. Everything below it can open and close them. */
export const BottomSheetStack = ({ children }: PropsWithChildren) => (
  <SheetStackProvider screens={screens}>{children}</SheetStackProvider>
);
