import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { type ComponentType, createContext, type ReactNode } from 'react';

export type HandleComponent = ComponentType<BottomSheetHandleProps> | null;

interface SheetEdges {
  Handle: HandleComponent;
  header: ReactNode;
  footer: ReactNode;
  hasFooter: boolean;
}

/**
 * The sheet takes components for its edges. Made anew for each drawing, they would lose the press that a
 * finger has begun; so there is one of each, and what they draw reaches them from here.
 */
export const Edges = createContext<SheetEdges>({
  Handle: null,
  header: null,
  footer: null,
  hasFooter: false,
});
