import { createContext, type PropsWithChildren, useContext, useMemo } from 'react';
import { now } from '#/foundation/dates/clock';
import {
  dismissToast,
  ToastActionType,
  type ToastOptions,
  type ToastPosition,
  ToastType,
  toastStore,
} from './store';
import { ToastList } from './toast-list';

/** Shows a toast and answers with its id. */
type Show = (message: string, options?: ToastOptions) => string;

interface ToastContextValue {
  showError: Show;
  showSuccess: Show;
  showInfo: Show;
  /** Hides the toast of this id, or without one the newest on the screen. */
  hideToast(id?: string): void;
  hideAllToasts(): void;
}

export const ToastContext = createContext<ToastContextValue | null>(null);

export function useToast() {
  const value = useContext(ToastContext);
  if (!value) throw new Error('useToast must be used within a ToastProvider');
  return value;
}

type ToastRequest = ToastOptions & { message: string; type: ToastType };

interface Props {
  timeout?: number;
  position?: ToastPosition;
  /** Takes the request in place of the provider, and answers with the toast's id. */
  showToastFn?(toast: ToastRequest): string;
}

const generateId = (prefix = 'id') =>
  `${prefix}-${now().toString(36)}-${Math.random().toString(36).slice(2, 8)}`;

export function ToastProvider({
  timeout = 5000,
  position = 'top',
  showToastFn,
  children,
}: PropsWithChildren<Props>) {
  const value = useMemo<ToastContextValue>(() => {
    const defaultShowToast = (request: ToastRequest) => {
      const id = generateId('toast');
      const toast = {
        ...request,
        id,
        visible: true,
        createdAt: now(),
        position: request.position ?? position,
      };
      toastStore.dispatch({ type: ToastActionType.Add, toast });
      return id;
    };
    const show =
      (type: ToastType): Show =>
      (message, options) =>
        (showToastFn ?? defaultShowToast)({ message, type, ...options });
    return {
      showError: show(ToastType.Error),
      showSuccess: show(ToastType.Success),
      showInfo: show(ToastType.Info),
      hideToast: dismissToast,
      hideAllToasts: () => toastStore.dispatch({ type: ToastActionType.DismissAll }),
    };
  }, [position, showToastFn]);
  return (
    <ToastContext value={value}>
      {children}
      {/* What comes first in the page counts as covered by a sheet that opens. */}
      <ToastList timeout={timeout} position={position} />
    </ToastContext>
  );
}
