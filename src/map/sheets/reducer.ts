import {
  CommonActions,
  type NavigationAction,
  type RouterConfigOptions,
  StackActions,
  type StackActionType,
  type StackRouter,
} from '@react-navigation/native';
import type { SheetEntry, SheetRoute, SheetStackState } from './routes';
import type { SheetPresentation } from './rules';

export const SHEET_STACK_DISMISS = 'SHEET_STACK_DISMISS';
export const SHEET_STACK_DISMISS_ALL = 'SHEET_STACK_DISMISS_ALL';

export type SheetAction =
  | CommonActions.Action
  | StackActionType
  | { type: typeof SHEET_STACK_DISMISS; name: SheetRoute }
  | { type: typeof SHEET_STACK_DISMISS_ALL };

interface Rules {
  /** Turns what an opener hands over into the parameters that the sheet keeps. */
  applyParse(name: SheetRoute, params?: object): object | undefined;
  presentationOf(name: SheetRoute): SheetPresentation;
  staysInFront(name: SheetRoute): boolean;
  router: ReturnType<typeof StackRouter>;
  routerConfig: RouterConfigOptions;
}

export function buildSheetReducer(rules: Rules) {
  const { applyParse, presentationOf, staysInFront, router, routerConfig } = rules;
  const initial = router.getInitialState(routerConfig);
  /** The library's router does the ordinary work. It knows no empty stack, but takes one when it only adds. */
  const route = (routes: SheetEntry[], action: NavigationAction) => {
    const state = { ...initial, routes, index: routes.length - 1 } as typeof initial;
    const next = router.getStateForAction(state, action as StackActionType, routerConfig);
    return (next?.routes ?? routes) as SheetEntry[];
  };

  const parse = ({ name, params }: { name: string; params?: object }) => ({
    name: name as SheetRoute,
    params: applyParse(name as SheetRoute, params),
  });

  const isSticky = ({ name }: SheetEntry) => presentationOf(name) === 'sticky';

  /**
   * The open sheets without those that leave. A ride's sheet takes along what stands on it, such as the question
   * whether to cancel.
   */
  const without = (routes: SheetEntry[], isLeaving: (entry: SheetEntry) => boolean) => {
    let hasLostGround = false;
    return routes.filter((entry) => {
      if (presentationOf(entry.name) !== 'stacked') hasLostGround = isSticky(entry) && isLeaving(entry);
      return !hasLostGround && !isLeaving(entry);
    });
  };

  /** The rider's way back ends at the sheet of a hold or a ride. */
  const back = (routes: SheetEntry[], count: number) =>
    routes.slice(0, Math.max(routes.findLastIndex(isSticky) + 1, routes.length - count));

  /**
   * The sheet of a hold or a ride opens alone: what the rider looked at before is over, and would come back after
   * the ride. A tap on the map leaves only one thing open there.
   */
  const makeRoom = (routes: SheetEntry[], name: SheetRoute) => {
    const presentation = presentationOf(name);
    if (presentation === 'sticky') return [];
    return presentation === 'exclusive'
      ? without(routes, (entry) => presentationOf(entry.name) === presentation)
      : routes;
  };

  function change(routes: SheetEntry[], action: SheetAction): SheetEntry[] {
    switch (action.type) {
      case 'NAVIGATE': {
        const { name, params } = parse(action.payload);
        const isOpen = routes.some((entry) => entry.name === name);
        return isOpen
          ? route(routes, CommonActions.navigate(name, params, { pop: true }))
          : route(makeRoom(routes, name), StackActions.push(name, params));
      }
      case 'PUSH': {
        const { name, params } = parse(action.payload);
        return route(routes, StackActions.push(name, params));
      }
      case 'REPLACE': {
        const { name, params } = parse(action.payload);
        return route(makeRoom(routes.slice(0, -1), name), StackActions.push(name, params));
      }
      case 'GO_BACK':
        return action.source
          ? routes.filter((entry) => entry.key !== action.source || isSticky(entry))
          : back(routes, 1);
      case 'POP':
        return back(routes, action.payload.count);
      case 'POP_TO_TOP':
        return back(routes, routes.length - 1);
      case SHEET_STACK_DISMISS:
        return without(routes, ({ name }) => name === action.name);
      case SHEET_STACK_DISMISS_ALL:
        return [];
      case 'RESET':
        return (action.payload?.routes ?? []) as SheetEntry[];
      default:
        return routes;
    }
  }

  const isRideOpening = (action: SheetAction) =>
    (action.type === 'NAVIGATE' || action.type === 'PUSH' || action.type === 'REPLACE') &&
    presentationOf(action.payload.name as SheetRoute) === 'sticky';

  /** The ride's sheet and what the rider is asked at its start open at the same moment, in any order. */
  function changeBehindQuestion(routes: SheetEntry[], action: SheetAction): SheetEntry[] {
    const question = routes.at(-1);
    if (!question || !staysInFront(question.name) || !isRideOpening(action)) return change(routes, action);
    return [...change(routes.slice(0, -1), action), question];
  }

  return (state: SheetStackState | undefined, action: SheetAction): SheetStackState | undefined => {
    const before = state?.routes ?? [];
    const routes = changeBehindQuestion(before, action);
    if (routes.length === before.length && routes.every((entry, index) => entry === before[index]))
      return state;
    return routes.length ? { routes, index: routes.length - 1 } : undefined;
  };
}
