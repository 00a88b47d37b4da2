import { type ReactNode, useSyncExternalStore } from 'react';

export const ToastType = { Error: 'error', Success: 'success', Info: 'info' } as const;
export type ToastType = (typeof ToastType)[keyof typeof ToastType];

export const ToastActionType = {
  Add: 'add_toast',
  Remove: 'remove_toast',
  Update: 'update_toast',
  Dismiss: 'dismiss_toast',
  DismissAll: 'dismiss_all_toasts',
} as const;

export type ToastPosition = 'top' | 'bottom';

export interface ToastOptions {
  /** Milliseconds for which the toast shows; those of the provider unless said. */
  duration?: number | 'forever';
  position?: ToastPosition;
  /** Stands in place of the button that closes the toast. */
  RightElement?: ReactNode;
  [carriedAlong: string]: unknown;
}

export interface ToastRecord extends ToastOptions {
  id: string;
  message: string;
  type: ToastType;
  /** False while the toast fades away. */
  visible: boolean;
  createdAt: number;
}

type ToastAction =
  | { type: typeof ToastActionType.Add; toast: ToastRecord }
  | { type: typeof ToastActionType.Remove; id: string }
  | { type: typeof ToastActionType.Update; toast: Partial<ToastRecord> & { id: string } }
  /** Dismisses the toast of this id, or without one the newest on the screen. */
  | { type: typeof ToastActionType.Dismiss; id?: string }
  | { type: typeof ToastActionType.DismissAll };

interface ToastState {
  /** The toasts on the screen, the oldest first. */
  toasts: ToastRecord[];
}

const MOST_AT_A_POSITION = 5;

/** Takes away the oldest toasts at an edge where too many have gathered. */
function trim(toasts: ToastRecord[]) {
  const counts = new Map<ToastPosition | undefined, number>();
  return toasts
    .toReversed()
    .filter(({ position }) => {
      const count = counts.get(position) ?? 0;
      counts.set(position, count + 1);
      return count < MOST_AT_A_POSITION;
    })
    .reverse();
}

export function reduceToasts(state: ToastState, action: ToastAction): ToastState {
  const { toasts } = state;
  const change = (id: string | undefined, changes: Partial<ToastRecord>) => ({
    toasts: toasts.map((toast) => (toast.id === id ? { ...toast, ...changes } : toast)),
  });
  switch (action.type) {
    case ToastActionType.Add:
      return { toasts: trim([...toasts, action.toast]) };
    case ToastActionType.Remove:
      return { toasts: toasts.filter(({ id }) => id !== action.id) };
    case ToastActionType.Update:
      return change(action.toast.id, action.toast);
    case ToastActionType.Dismiss:
      return change(action.id ?? toasts.findLast(({ visible }) => visible)?.id, { visible: false });
    case ToastActionType.DismissAll:
      return { toasts: toasts.map((toast) => ({ ...toast, visible: false })) };
    default:
      return state;
  }
}

let state: ToastState = { toasts: [] };
const listeners = new Set<() => void>();

/** The app's toasts, whichever screen shows them. */
export const toastStore = {
  dispatch(action: ToastAction) {
    state = reduceToasts(state, action);
    for (const listener of listeners) listener();
  },
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  getSnapshot: () => state,
};

export const useToasts = () => useSyncExternalStore(toastStore.subscribe, toastStore.getSnapshot).toasts;

export const dismissToast = (id?: string) => toastStore.dispatch({ type: ToastActionType.Dismiss, id });
export const removeToast = (id: string) => toastStore.dispatch({ type: ToastActionType.Remove, id });
