import { CommonActions, StackActions } from '@react-navigation/native';
import { SHEET_STACK_DISMISS, SHEET_STACK_DISMISS_ALL, type SheetAction } from './reducer';
import type { SheetParams, SheetRoute, SheetStackState } from './routes';

/** The parameters that a sheet needs, if it takes any. */
export type ToldTo<Name extends SheetRoute> = undefined extends SheetParams[Name]
  ? [params?: SheetParams[Name]]
  : [params: SheetParams[Name]];
type Opening = <Name extends SheetRoute>(name: Name, ...params: ToldTo<Name>) => void;

/** Opens and closes sheets, from any screen. It acts on what is open at that moment, however old it is itself. */
export interface SheetNavigation {
  /** Goes back to the sheet when it is open already, and tells it the new parameters in place of the old ones. */
  navigate: Opening;
  /** Opens one more, whatever is open. */
  push: Opening;
  /** Takes the place of the front sheet, or opens the first one. */
  replace: Opening;
  /** The sheet that calls it closes; for anybody else the front one does. */
  goBack(): void;
  pop(count?: number): void;
  popToTop(): void;
  /** False without any sheet, and while a hold, a ride or a pick-up is in front. */
  canGoBack(): boolean;
  /** The front sheet's place in the stack, from 0. */
  readonly index: number | undefined;
  /** Closes the sheets of that name, wherever they stand. */
  dismiss(name: SheetRoute): void;
  dismissAll(): void;
  reset(state: SheetStackState): void;
  getState(): SheetStackState | undefined;
}

interface Stack {
  getState(): SheetStackState | undefined;
  send(action: SheetAction): void;
  isSticky(name: SheetRoute): boolean;
}

/**
 * `source` is the key of the sheet that navigates. By the time that it has slid out of sight, another one may have
 * come before it.
 */
export const createSheetNavigation = (
  { getState, send, isSticky }: Stack,
  source?: string,
): SheetNavigation => ({
  navigate: (name, params?: object) => send(CommonActions.navigate(name, params)),
  push: (name, params?: object) => send(StackActions.push(name, params)),
  replace: (name, params?: object) => send(StackActions.replace(name, params)),
  goBack: () => send({ ...CommonActions.goBack(), source }),
  pop: (count) => send(StackActions.pop(count)),
  popToTop: () => send(StackActions.popToTop()),
  canGoBack() {
    const front = getState()?.routes.at(-1);
    return front !== undefined && !isSticky(front.name);
  },
  get index() {
    return getState()?.index;
  },
  dismiss: (name) => send({ type: SHEET_STACK_DISMISS, name }),
  dismissAll: () => send({ type: SHEET_STACK_DISMISS_ALL }),
  reset: (state) => send(CommonActions.reset(state)),
  getState,
});
