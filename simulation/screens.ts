/** The stack of screens, as far as workflows can tell it. Nothing is drawn. */
interface Screen {
  name: string;
  params?: Record<string, unknown>;
}

interface Listener {
  whenReady(): Promise<void>;
  onOpen(screen: Screen): void;
  onClose(screen: Screen): void;
}

export function createScreens({ whenReady, onOpen, onClose }: Listener) {
  const stack: Screen[] = [{ name: 'Map' }];
  const inFront = () => stack.at(-1) as Screen;
  const push = (name: string, params?: Screen['params']) => {
    stack.push({ name, params });
    onOpen(inFront());
  };
  const close = (from: number, count?: number) => {
    for (const screen of stack.splice(from, count ?? stack.length)) onClose(screen);
  };
  const back = () => {
    if (stack.length > 1) close(-1);
  };
  return {
    stack,
    inFront,
    /** The part of the app's navigation that workflows use. */
    service: {
      whenReady,
      push,
      back,
      pop: back,
      /** Opens a screen, or leads back to it when it is open already. */
      navigate(name: string, params?: Screen['params']) {
        const place = stack.findIndex((screen) => screen.name === name);
        if (place < 0) push(name, params);
        else close(place + 1);
      },
      stayHere() {
        const here = inFront();
        return () => inFront() === here;
      },
      isInFront: (name: string) => inFront().name === name,
      isOpen: (name: string) => stack.some((screen) => screen.name === name),
      leave: (name: string) => {
        if (inFront().name === name) back();
      },
      remove(name: string) {
        const place = stack.findIndex((screen) => screen.name === name);
        if (place > 0) close(place, 1);
      },
    },
  };
}
