import { size } from './facilities.mjs';

/**
 * Stands in for the part of React Native that puts views on the glass: keeps them as plain nodes, and tells the app
 * their size and the screen's borders, as a phone does after drawing.
 */
export function createRenderer(toApp, later) {
  const roots = new Map();
  const measured = new WeakSet();
  let sendEvent = () => {};

  /** Marks what belongs to the phone: motion on other threads refers to it, and copies everything else. */
  const node = (tag, view, props, handle, children = []) => ({
    tag,
    view,
    props,
    handle,
    children,
    REANIMATED_MAGIC_KEY: true,
  });
  const withNew = (one, props = {}, children = one.children) =>
    node(one.tag, one.view, { ...one.props, ...props }, one.handle, children);

  function* walk(nodes = [...roots.values()].flat(), parent = null) {
    for (const one of nodes) {
      yield [one, parent];
      yield* walk(one.children, one);
    }
  }

  const send = ({ handle }, event, details) => sendEvent(handle, event, toApp(details));
  const frame = { x: 0, y: 0, width: 390, height: 800 };
  const edges = { insets: { top: 24, right: 0, bottom: 16, left: 0 }, frame };
  const lengthOf = (value, usual) => (typeof value === 'number' ? value : usual);

  function tellSizes() {
    for (const [one] of [...walk()]) {
      const { props, view, handle, tag } = one;
      // A view drawn anew has another handle and the same number.
      if (measured.has(handle) || measured.has(handle.alternate ?? handle)) continue;
      if (view === 'RNCSafeAreaProvider') send(one, 'topInsetsChange', edges);
      else if (props.onLayout) {
        const height = /Root|Screen|Scroll/.test(view) ? 700 : 40;
        const layout = {
          x: 0,
          y: 0,
          width: lengthOf(props.width, 390),
          height: lengthOf(props.height, height),
        };
        send(one, 'topLayout', { layout, target: tag });
      } else continue;
      measured.add(handle);
    }
  }

  const fabric = {
    createNode: (tag, view, _root, props, handle) => node(tag, view, { ...props }, handle),
    cloneNode: (one) => withNew(one),
    cloneNodeWithNewChildren: (one, children = []) => withNew(one, {}, children),
    cloneNodeWithNewProps: (one, props) => withNew(one, props),
    cloneNodeWithNewChildrenAndProps: (one, first, second) =>
      second ? withNew(one, second, first) : withNew(one, first, []),
    createChildSet: () => [],
    appendChild: (parent, child) => {
      parent.children = [...parent.children, child];
      return parent;
    },
    appendChildToSet: (set, child) => void set.push(child),
    completeRoot: (root, set) => {
      roots.set(root, set);
      later(tellSizes);
    },
    registerEventHandler: (handler) => {
      sendEvent = handler;
    },
    measure: (_one, report) => report(...size, 0, 0),
    measureInWindow: (_one, report) => report(...size),
    measureLayout: (_one, _relative, _fail, report) => report(...size),
    getBoundingClientRect: () => toApp(size),
    getRelativeLayoutMetrics: () => toApp(size),
    findShadowNodeByTag_DEPRECATED: () => null,
    compareDocumentPosition: () => 0,
    unstable_DefaultEventPriority: 16,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 4,
    unstable_IdleEventPriority: 0,
    unstable_getCurrentEventPriority: () => 16,
  };
  const quiet = [
    'startSurface',
    'stopSurface',
    'configureNextLayoutAnimation',
    'sendAccessibilityEvent',
    'setNativeProps',
    'dispatchCommand',
    'findNodeAtPoint',
    'setIsJSResponder',
  ];
  for (const name of quiet) fabric[name] = () => {};

  return { fabric, walk, roots };
}
