import { Errata, loadYoga, type Node } from 'yoga-layout/load';

import type { View } from './views';

/** A view's place in the layout. It outlasts the copies that React makes of the view. */
interface Box {
  view?: View;
  node: Node;
  parent?: Box;
  children: Box[];
  /** Within the parent, once it has been laid out. */
  frame?: { x: number; y: number; width: number; height: number };
  /** How far the content has been moved. */
  scrolled: { x: number; y: number };
}

type Yoga = Awaited<ReturnType<typeof loadYoga>>;

/** A letter's width and a line's height, in parts of the text's size. */
const LETTER = 0.5;
const LINE = 1.2;
const NOWHERE = { x: 0, y: 0, width: 0, height: 0 };

const isText = ({ type }: View) => /^RCTText$|TextInput$/.test(type);
const isDrawing = ({ type }: View) => type.startsWith('RNSVG');
const isWindow = ({ type }: View) => type === 'RCTModalHostView';

/** Lays views out with the engine that React Native has on a phone, too. Only the sizes of texts are guessed. */
export async function createLayout(screen: { width: number; height: number }) {
  const yoga = await loadYoga();
  const config = yoga.Config.create();
  config.setErrata(Errata.All);
  const plain = yoga.Node.create(config);
  const setters = settersOf(yoga);
  const styles = [...setters.keys()];
  const boxes = new Map<number, Box>();
  const root = createBox();

  function createBox(): Box {
    return { node: yoga.Node.create(config), children: [], scrolled: { x: 0, y: 0 } };
  }

  function boxOf(view: View) {
    const box = boxes.get(view.tag) ?? createBox();
    const before = box.view;
    // What React did not copy is as it was, with all that it holds.
    if (before === view) return box;
    box.view = view;
    boxes.set(view.tag, box);
    if (!before || styles.some((name) => before.props[name] !== view.props[name])) setStyle(box.node, view);
    if (!isText(view)) setChildren(box, isDrawing(view) ? [] : view.children.map(boxOf));
    else if (before) box.node.markDirty();
    else box.node.setMeasureFunc((room) => sizeOfText(box.view ?? view, room));
    return box;
  }

  function setStyle(node: Node, view: View) {
    node.copyStyle(plain);
    for (const [name, value] of Object.entries({ ...view.props, ...(isWindow(view) && screen) })) {
      // "top" is a switch of some libraries' views, and what React took away is null.
      if (typeof value === 'number' || typeof value === 'string') setters.get(name)?.(node, value as never);
    }
  }

  function setChildren(box: Box, children: Box[]) {
    const staying = new Set(children);
    const placed = box.children.filter((child) => staying.has(child) || void remove(child));
    children.forEach((child, index) => {
      if (placed[index] === child) return;
      if (child.parent) {
        placed.splice(placed.indexOf(child), 1);
        box.node.removeChild(child.node);
      }
      placed.splice(index, 0, child);
      box.node.insertChild(child.node, index);
      child.parent = box;
    });
    box.children = placed;
  }

  function remove({ view, node, parent, children }: Box) {
    parent?.node.removeChild(node);
    children.forEach(remove);
    node.free();
    if (view) boxes.delete(view.tag);
  }

  function* moved(box: Box): Generator<View> {
    const { node, view, frame: before } = box;
    if (!node.hasNewLayout()) return;
    node.markLayoutSeen();
    const { left: x, top: y, width, height } = node.getComputedLayout();
    box.frame = { x, y, width, height };
    const isAsBefore = before?.x === x && before.y === y && before.width === width && before.height === height;
    if (view && !isAsBefore) yield view;
    for (const child of box.children) yield* moved(child);
  }

  const frameOf = ({ tag }: View) => boxes.get(tag)?.frame ?? NOWHERE;

  return {
    frameOf,
    /** A view's place in its window. */
    placeOf(view: View) {
      const place = { ...frameOf(view), x: 0, y: 0 };
      for (let box = boxes.get(view.tag); box?.view && !isWindow(box.view); box = box.parent) {
        const { frame = NOWHERE, parent = root } = box;
        place.x += frame.x - parent.scrolled.x;
        place.y += frame.y - parent.scrolled.y;
      }
      return place;
    },
    /** Gives the views that have another place or size than before. */
    layOut(views: View[]) {
      setChildren(root, views.map(boxOf));
      root.node.calculateLayout(screen.width, screen.height);
      return [...moved(root)];
    },
    turn(turned: typeof screen) {
      screen = turned;
      for (const { node, view } of boxes.values()) if (view && isWindow(view)) setStyle(node, view);
    },
    /** Moves a view's content, no further than to its end, and gives what Android tells of it when it has moved. */
    scroll(view: View, x: number, y: number) {
      const box = boxes.get(view.tag);
      const content = box?.children[0]?.frame;
      if (!box || !content) return undefined;
      const { width, height } = frameOf(view);
      const within = (to: number, most: number) => Math.max(0, Math.min(to, most));
      const before = box.scrolled;
      box.scrolled = { x: within(x, content.width - width), y: within(y, content.height - height) };
      if (box.scrolled.x === before.x && box.scrolled.y === before.y) return undefined;
      return {
        contentOffset: box.scrolled,
        contentSize: { width: content.width, height: content.height },
        layoutMeasurement: { width, height },
      };
    },
  };
}

function sizeOfText(view: View, room: number) {
  const { fontSize = 14, lineHeight = fontSize * LINE, numberOfLines } = view.props as Record<string, number>;
  const read = (part: View): string => String(part.props.text ?? '') + part.children.map(read).join('');
  const most = Number.isNaN(room) ? Infinity : room;
  const widths = read(view)
    .split('\n')
    .map(({ length }) => length * fontSize * LETTER);
  const lines = widths.reduce((sum, width) => sum + Math.max(1, Math.ceil(width / most)), 0);
  return {
    width: Math.min(most, Math.max(...widths)),
    height: Math.min(lines, numberOfLines || Infinity) * lineHeight,
  };
}

const LENGTHS = 'width height minWidth minHeight maxWidth maxHeight flex flexGrow flexShrink flexBasis aspectRatio';
/** Both in the engine's order. */
const EDGES = ['Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical', ''];
const GAPS = ['columnGap', 'rowGap', 'gap'];
const CHOICES = {
  alignContent: 'ALIGN',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  display: 'DISPLAY',
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  overflow: 'OVERFLOW',
  position: 'POSITION_TYPE',
};

/** What gives each of React Native's styles to the engine. */
function settersOf(yoga: Yoga) {
  const setters = new Map<string, (node: Node, value: never) => void>();
  const setter = (name: string) => `set${name.charAt(0).toUpperCase()}${name.slice(1)}`;
  for (const name of LENGTHS.split(' ')) {
    setters.set(name, (node, value) => node[setter(name) as 'setWidth'](value));
  }
  EDGES.forEach((side, edge) => {
    setters.set(`padding${side}`, (node, value) => node.setPadding(edge, value));
    setters.set(`margin${side}`, (node, value) => node.setMargin(edge, value));
    setters.set(`border${side}Width`, (node, value) => node.setBorder(edge, value));
    setters.set(side.toLowerCase() || 'inset', (node, value) => node.setPosition(edge, value));
  });
  GAPS.forEach((name, gutter) => setters.set(name, (node, value) => void node.setGap(gutter, value)));
  for (const [name, kind] of Object.entries(CHOICES)) {
    const set = setter(name === 'position' ? 'positionType' : name) as 'setDisplay';
    setters.set(name, (node, value: string) => {
      const choice = Reflect.get(yoga, `${kind}_${value.toUpperCase().replace('-', '_')}`);
      if (choice !== undefined) node[set](choice);
    });
  }
  return setters;
}
