import type { Clock } from './clock';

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

/** Nothing is laid out: every view is told that it has this size. */
export const FRAME = { x: 0, y: 0, width: 390, height: 700 };
const MAP = 'RNMapsMapView';

export const measuring = {
  measure: (_view: unknown, answer: Answer) => answer(0, 0, FRAME.width, FRAME.height, 0, 0),
  measureInWindow: (_view: unknown, answer: Answer) => answer(0, 0, FRAME.width, FRAME.height),
  measureLayout: (_view: unknown, _other: unknown, _fail: unknown, answer: Answer) =>
    answer(0, 0, FRAME.width, FRAME.height),
};

/** Keeps the tree of native views that React builds, and sends their events. It draws nothing. */
export function createViews(clock: Clock, onFault: (fault: unknown) => void) {
  let roots: View[] = [];
  let dispatch: Dispatch | undefined;
  const fresh: View[] = [];

  const all = (views = roots): View[] => views.flatMap((view) => [view, ...all(view.children)]);
  const copy = (view: View, props: object, children: View[]) => ({
    ...view,
    props: { ...view.props, ...props },
    children,
  });
  const send = (view: View, name: string, event: object = {}) =>
    dispatch?.(view.fiber, name, { target: view.tag, ...event });

  const uiManager = {
    ...measuring,
    createNode(tag: number, type: string, _root: number, props: View['props'] | null, fiber: Fiber) {
      const view: View = { tag, type, props: props ?? {}, fiber, children: [] };
      if (view.props.onLayout || type === MAP) fresh.push(view);
      return view;
    },
    cloneNodeWithNewChildren: (view: View) => copy(view, {}, []),
    cloneNodeWithNewProps: (view: View, props: object) => copy(view, props, view.children),
    cloneNodeWithNewChildrenAndProps: (view: View, props: object) => copy(view, props, []),
    appendChild(parent: View, child: View) {
      if (child.type === 'RCTRawText' && !/Text(Input)?$/.test(parent.type)) {
        onFault(`Text outside a text element: "${child.props.text}"`);
      }
      parent.children.push(child);
    },
    createChildSet: () => [],
    appendChildToSet: (set: View[], child: View) => set.push(child),
    completeRoot(_root: number, set: View[]) {
      roots = set;
      for (const view of fresh.splice(0)) {
        clock.later(() => {
          send(view, 'topLayout', { layout: FRAME });
          if (view.type === MAP) send(view, 'topMapReady');
        });
      }
    },
    registerEventHandler: (handler: Dispatch) => void (dispatch = handler),
    dispatchCommand() {},
    setNativeProps() {},
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    configureNextLayoutAnimation() {},
    findShadowNodeByTag_DEPRECATED() {},
    unstable_DefaultEventPriority: 0,
    unstable_DiscreteEventPriority: 1,
    unstable_getCurrentEventPriority: () => 0,
  };

  return { uiManager, all, send };
}
