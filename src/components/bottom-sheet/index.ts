export { BottomSheetBackdrop } from './backdrop';
export { BottomSheetBackground } from './background';
export { BottomSheet, type BottomSheetProps, type BottomSheetRef } from './bottom-sheet';
export { BottomSheetFlatList, BottomSheetScrollView, BottomSheetView } from './content';
export { useFooterPosition, useSheetExpansion } from './expansion';
export { BottomSheetFooter, BottomSheetFooterSpacing } from './footer';
export { BottomSheetHandle } from './handle';
export { BottomSheetHeader } from './header';
export { BottomSheetInfoBanner } from './info-banner';
