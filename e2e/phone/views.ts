/*
 * Answers React Native's renderer with plain objects: nodes are created or cloned, gathered in a
 * set, and become the current tree once completeRoot takes that set. The new tree is then laid
 * out, and views with an onLayout hear of their frame through the clock. Events travel back
 * through the handler that React registered, and are dropped as long as there is none.
 */
import type { Clock } from './clock';
import type { createLayout } from './layout';

export interface Fiber {
  return: Fiber | null;
  memoizedProps?: { value?: object } | null;
}

export interface View {
  tag: number;
  /** The native component's name, such as RCTText. */
  type: string;
  props: Record<string, unknown>;
  children: View[];
  fiber: Fiber;
}

type Dispatch = (fiber: Fiber, name: string, event: object) => void;
type Answer = (...numbers: number[]) => void;

const MAP = 'RNMapsMapView';

/** Keeps the tree of native views that React builds, and sends their events. It draws nothing. */
export function createViews(
  clock: Clock,
  layout: Awaited<ReturnType<typeof createLayout>>,
  onFault: (fault: unknown) => void,
) {
  let roots: View[] = [];
  let dispatch: Dispatch | undefined;

  // Lists a parent before its children, all in one array handed down the recursion.
  function all(views = roots, found: View[] = []) {
    for (const view of views) {
      found.push(view);
      all(view.children, found);
    }
    return found;
  }
  // New props win over old ones of the same name, and the rest stay. The source is left as it was,
  // so the tree on show holds until completeRoot replaces it.
  const copy = (view: View, props: object, children: View[]) => ({
    ...view,
    props: { ...view.props, ...props },
    children,
  });
  const send = (view: View, name: string, event: object = {}) =>
    dispatch?.(view.fiber, name, { target: view.tag, ...event });

  const measuring = {
    measure(view: View, answer: Answer) {
      const { x, y, width, height } = layout.frameOf(view);
      const place = layout.placeOf(view);
      answer(x, y, width, height, place.x, place.y);
    },
    measureInWindow(view: View, answer: Answer) {
      const { x, y, width, height } = layout.placeOf(view);
      answer(x, y, width, height);
    },
    // With the view at x 30 and the other at x 10, the answer is 20.
    measureLayout(view: View, other: View, _fail: unknown, answer: Answer) {
      const { x, y, width, height } = layout.placeOf(view);
      const from = layout.placeOf(other);
      answer(x - from.x, y - from.y, width, height);
    },
  };

  function layOut() {
    for (const view of layout.layOut(roots)) {
      const frame = layout.frameOf(view);
      // Goes through the clock because completeRoot calls this while React is still committing.
      if (view.props.onLayout) clock.later(() => send(view, 'topLayout', { layout: frame }));
    }
  }

  function turn(screen: { width: number; height: number }) {
    layout.turn(screen);
    layOut();
  }

  function scroll(view: View, x: number, y: number) {
    const event = layout.scroll(view, x, y);
    if (event) send(view, 'topScroll', event);
  }

  const uiManager = {
    ...measuring,
    createNode(tag: number, type: string, _root: number, props: View['props'] | null, fiber: Fiber) {
      const view: View = { tag, type, props: props ?? {}, fiber, children: [] };
      if (type === MAP) clock.later(() => send(view, 'topMapReady'));
      return view;
    },
    cloneNodeWithNewChildren: (view: View) => copy(view, {}, []),
    // The copy shares its children array with the source, so a child appended to one would appear
    // in both.
    cloneNodeWithNewProps: (view: View, props: object) => copy(view, props, view.children),
    cloneNodeWithNewChildrenAndProps: (view: View, props: object) => copy(view, props, []),
    appendChild(parent: View, child: View) {
      // Raw text passes under RCTText but is reported under RCTView. It is appended either way.
      if (child.type === 'RCTRawText' && !/Text(Input)?$/.test(parent.type)) {
        onFault(`Text outside a text element: "${child.props.text}"`);
      }
      parent.children.push(child);
    },
    createChildSet: () => [],
    appendChildToSet: (set: View[], child: View) => set.push(child),
    completeRoot(_root: number, set: View[]) {
      roots = set;
      layOut();
    },
    registerEventHandler: (handler: Dispatch) => void (dispatch = handler),
    // The arguments must be an array, even for scrollToEnd, because they are taken apart before
    // the name is looked at.
    dispatchCommand(view: View, name: string, [x, y]: [number, number]) {
      if (name === 'scrollTo') clock.later(() => scroll(view, x, y));
      if (name === 'scrollToEnd') clock.later(() => scroll(view, 0, Infinity));
    },
    setNativeProps() {},
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    configureNextLayoutAnimation() {},
    findShadowNodeByTag_DEPRECATED() {},
    unstable_DefaultEventPriority: 0,
    unstable_DiscreteEventPriority: 1,
    unstable_getCurrentEventPriority: () => 0,
  };

  return { uiManager, measuring, all, send, scroll, turn };
}
