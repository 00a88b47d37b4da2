/** Runs in the page, before the app: counts each component that React draws, in the way of its own tools. */
export function countDrawings() {
  window.drawn = {};
  const components = [0, 1, 11, 14, 15];
  const PERFORMED_WORK = 1;
  const note = ({ tag, type }) => {
    if (!components.includes(tag)) return;
    const name = type?.displayName || type?.name || type?.render?.name || type?.type?.name || 'unnamed';
    window.drawn[name] = (window.drawn[name] ?? 0) + 1;
  };
  const look = (fiber, before) => {
    if (!before || fiber.flags & PERFORMED_WORK) note(fiber);
    if (before && fiber.child === before.child) return;
    for (let { child } = fiber; child; child = child.sibling) look(child, before && child.alternate);
  };
  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    renderers: new Map(),
    inject: () => 1,
    checkDCE() {},
    onScheduleFiberRoot() {},
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
    onCommitFiberRoot: (_, { current }) => look(current, current.alternate),
  };
}
