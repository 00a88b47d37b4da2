import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { type ComponentType, createContext, type ReactNode, type RefObject } from 'react';
import type { View } from 'react-native';

export type HandleComponent = ComponentType<BottomSheetHandleProps> | null;

interface SheetEdges {
  Handle: HandleComponent;
  header: ReactNode;
  footer: ReactNode;
  hasFooter: boolean;
  /** Whether the sheet opens at its lowest stop: there, riders need its buttons. */
  opensLowest: boolean;
  /** The view that holds all of the sheet. */
  place?: RefObject<View | null>;
  /** Called when the sheet begins or ceases to cover all of its screen. */
  onWhole?(isWhole: boolean): void;
}

/**
 * What the handle and the footer of a sheet draw. The library takes components for both. If these were made
 * anew for each drawing, a press that a finger has begun would get lost; so there is one of each, which reads
 * its content here.
 */
export const Edges = createContext<SheetEdges>({
  Handle: null,
  header: null,
  footer: null,
  hasFooter: false,
  opensLowest: true,
});
