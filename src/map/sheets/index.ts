// Without the stack itself: that one knows every sheet, and every sheet needs this.
export { BottomSheetScreen } from './bottom-sheet-screen';
export {
  SheetRouteKeyContext,
  useOnSheetClosed,
  useSheetNavigation,
  useSheetRoute,
  useSheetRouteParams,
  useSheetStackContext,
} from './context';
export type { SheetNavigation } from './navigation';
export { SheetStackNavigator } from './navigator';
export { type SheetParams, SheetRoute } from './routes';
