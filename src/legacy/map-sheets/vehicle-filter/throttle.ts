/** Runs at once, and then at most once in that time; the last call of a burst is never lost. */
export function createThrottle<Args extends unknown[]>(run: (...args: Args) => void, milliseconds: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waiting: Args | undefined;
  const rest = () => {
    timer = undefined;
    if (!waiting) return;
    const args = waiting;
    waiting = undefined;
    call(...args);
  };
  function call(...args: Args) {
    if (timer) {
      waiting = args;
      return;
    }
    run(...args);
    timer = setTimeout(rest, milliseconds);
  }
  const cancel = () => {
    clearTimeout(timer);
    timer = undefined;
    waiting = undefined;
  };
  return Object.assign(call, { cancel });
}
