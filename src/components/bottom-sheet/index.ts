export { BottomSheetBackdrop } from './backdrop';
export { BottomSheetBackground } from './background';
export { BottomSheet, type BottomSheetProps, type BottomSheetRef, CloseOnBack } from './bottom-sheet';
export { BottomSheetFlatList, BottomSheetScrollView, BottomSheetView } from './content';
export { BottomSheetCover } from './cover';
export { useHasRisen, useIsPulledUp, useSheetExpansion } from './expansion';
/** @public */
export { BottomSheetFooter, BottomSheetFooterSpacing } from './footer';
export { BottomSheetHandle } from './handle';
export { BottomSheetHeader } from './header';
export { BottomSheetInfoBanner } from './info-banner';
export { BottomSheetTitle } from './title';
export { VehicleActionsFooter } from './vehicle-actions-footer';
