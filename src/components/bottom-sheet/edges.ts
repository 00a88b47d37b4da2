import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { type ComponentType, createContext, type ReactNode, type RefObject } from 'react';
import type { View } from 'react-native';

export type HandleComponent = ComponentType<BottomSheetHandleProps> | null;

interface SheetEdges {
  Handle: HandleComponent;
  header: ReactNode;
  footer: ReactNode;
  hasFooter: boolean;
  /** The view that holds all of the sheet. */
  place?: RefObject<View | null>;
  /** Told when the sheet begins or ceases to cover all of its screen. */
  onWhole?(isWhole: boolean): void;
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
