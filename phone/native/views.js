// This replaces the native part of React Native's renderer: it stores the views of the screen and sends
// events to them. There is no layout: a view without a width or height in its style gets a fixed one.

const WINDOW = { width: 390, height: 844 };
const WINDOW_METRICS = {
  frame: { x: 0, y: 0, ...WINDOW },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
};
const DEFAULT_HEIGHT = 60;
const FLEXIBLE_HEIGHT = 700;

/** The tags of the views that have received their size. */
const laidOutTags = new Set();
/** The topmost views on the screen. */
let rootViews = [];
let handleEvent;
let eventPriority = 0;

function sizeOf({ props }) {
  const defaultHeight = props.flex || props.flexGrow ? FLEXIBLE_HEIGHT : DEFAULT_HEIGHT;
  return {
    width: typeof props.width === 'number' ? props.width : WINDOW.width,
    height: typeof props.height === 'number' ? props.height : defaultHeight,
  };
}

function send(view, type, event) {
  // With priority 1 React renders the result of a touch before the next event.
  eventPriority = type === 'topLayout' ? 0 : 1;
  handleEvent(view.handle, type, { target: view.tag, ...event });
  eventPriority = 0;
}

function* withDescendants(views) {
  for (const view of views) {
    yield view;
    yield* withDescendants(view.children);
  }
}

function sendSizes() {
  for (const view of withDescendants(rootViews)) {
    const hasInsets = view.type === 'RNCSafeAreaProvider';
    if (!(view.props.onLayout || hasInsets) || laidOutTags.has(view.tag)) continue;
    laidOutTags.add(view.tag);
    if (hasInsets) send(view, 'topInsetsChange', WINDOW_METRICS);
    if (view.props.onLayout) send(view, 'topLayout', { layout: { x: 0, y: 0, ...sizeOf(view) } });
  }
}

const copy = (view, props, children) => ({
  ...view,
  props: { ...view.props, ...props },
  children: [...children],
});

globalThis.nativeFabricUIManager = {
  createNode: (tag, type, _root, props, handle) => ({
    tag,
    type,
    props: { ...props },
    handle,
    children: [],
    // This marks a native object. Such objects are passed to the UI thread without being copied.
    REANIMATED_MAGIC_KEY: true,
  }),
  cloneNodeWithNewProps: (view, props) => copy(view, props, view.children),
  cloneNodeWithNewChildren: (view) => copy(view, {}, []),
  cloneNodeWithNewChildrenAndProps: (view, props) => copy(view, props, []),
  appendChild(parent, child) {
    if (child.type === 'RCTRawText' && !/Text/.test(parent.type)) {
      host.report(`Text outside <Text>: "${child.props.text}"`);
    }
    parent.children.push(child);
  },
  createChildSet: () => [],
  appendChildToSet: (set, view) => set.push(view),
  completeRoot(_root, views) {
    rootViews = views;
    setTimeout(sendSizes);
  },
  registerEventHandler(handler) {
    handleEvent = handler;
  },
  measure: (view, respond) => respond(0, 0, sizeOf(view).width, sizeOf(view).height, 0, 0),
  measureInWindow: (view, respond) => respond(0, 0, sizeOf(view).width, sizeOf(view).height),
  measureLayout: (view, _parent, _fail, respond) =>
    respond(0, 0, sizeOf(view).width, sizeOf(view).height),
  findShadowNodeByTag_DEPRECATED: (tag) =>
    [...withDescendants(rootViews)].find((view) => view.tag === tag),
  unstable_DiscreteEventPriority: 1,
  unstable_getCurrentEventPriority: () => eventPriority,
  dispatchCommand() {},
  setNativeProps() {},
  setIsJSResponder() {},
  sendAccessibilityEvent() {},
};

const textOf = (view) =>
  [...withDescendants([view])]
    .map((part) => (part.type === 'RCTRawText' ? part.props.text : ''))
    .join('');

/** Returns the texts in these views, separated by " | ". */
const textsIn = (views) =>
  [...withDescendants(views)]
    .filter((view) => view.type === 'RCTText')
    .map(textOf)
    .join(' | ');

/**
 * Finds a view by its test id or text, else by its label or placeholder, else by its native type. If
 * there are several, it returns the last one, which lies in front of the others.
 */
function find(name) {
  const views = [...withDescendants(rootViews)];
  const hasIdOrText = (view) =>
    view.props.testID === name || (view.type === 'RCTText' && textOf(view) === name);
  const view =
    views.findLast(hasIdOrText) ??
    views.findLast(
      ({ props }) => props.accessibilityLabel === name || props.placeholder === name,
    ) ??
    views.findLast(({ type }) => type === name);
  if (!view) throw new Error(`No "${name}" on the screen, which says: ${textsIn(rootViews)}`);
  return view;
}

/** The fingers on the screen. */
let fingers = [];

function touch(name) {
  const view = find(name);
  if (view.props.accessibilityState?.disabled) throw new Error(`"${name}" is disabled`);
  const finger = {
    identifier: fingers.length,
    pageX: 1,
    pageY: 1,
    timestamp: Date.now(),
    target: view.tag,
  };
  const sendTouch = (type) =>
    send(view, type, { ...finger, touches: fingers, changedTouches: [finger] });
  fingers = [...fingers, finger];
  sendTouch('topTouchStart');
  return () => {
    fingers = fingers.filter((other) => other !== finger);
    sendTouch('topTouchEnd');
  };
}

module.exports = {
  WINDOW,
  WINDOW_METRICS,
  text: (name) => textsIn([find(name)]),
  props: (name) => find(name).props,
  fire: (name, event, payload) => send(find(name), event, payload),
  /** Puts a finger on a view, and returns the function that lifts it. */
  touch,
  press: (name) => touch(name)(),
};
