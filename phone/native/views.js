// The screen of the phone stores the views that React Native's renderer commits, and sends events to
// them. There is no layout: a view is as wide as the window, and as high as its style says or as a row.

const WINDOW = { width: 390, height: 844 };
const ROW_HEIGHT = 60;
const laidOut = new Set();
let shown = [];
let handleEvent;
let priority = 0;

const sizeOf = ({ props }) => ({
  width: typeof props.width === 'number' ? props.width : WINDOW.width,
  height:
    typeof props.height === 'number'
      ? props.height
      : props.flex || props.flexGrow
        ? 700
        : ROW_HEIGHT,
});
function send(view, type, event) {
  // React renders the result of a touch before the next event.
  priority = type === 'topLayout' ? 0 : 1;
  handleEvent(view.handle, type, { target: view.tag, ...event });
  priority = 0;
}

function* below(views) {
  for (const view of views) {
    yield view;
    yield* below(view.children);
  }
}

function layOut() {
  for (const view of below(shown)) {
    if (!view.props.onLayout || laidOut.has(view.tag)) continue;
    laidOut.add(view.tag);
    send(view, 'topLayout', { layout: { x: 0, y: 0, ...sizeOf(view) } });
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
    // This marks a native object, which is passed to the UI thread without being copied.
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
    shown = views;
    setTimeout(layOut);
  },
  registerEventHandler(handler) {
    handleEvent = handler;
  },
  measure: (view, respond) => respond(0, 0, sizeOf(view).width, sizeOf(view).height, 0, 0),
  measureInWindow: (view, respond) => respond(0, 0, sizeOf(view).width, sizeOf(view).height),
  measureLayout: (view, _parent, _fail, respond) =>
    respond(0, 0, sizeOf(view).width, sizeOf(view).height),
  findShadowNodeByTag_DEPRECATED: (tag) => [...below(shown)].find((view) => view.tag === tag),
  unstable_DiscreteEventPriority: 1,
  unstable_getCurrentEventPriority: () => priority,
  dispatchCommand() {},
  setNativeProps() {},
  setIsJSResponder() {},
  sendAccessibilityEvent() {},
};

const textsOf = (views) =>
  [...below(views)]
    .filter((view) => view.type === 'RCTText')
    .map((text) =>
      [...below([text])]
        .map((part) => (part.type === 'RCTRawText' ? part.props.text : ''))
        .join(''),
    );

/**
 * Finds a view by its test id or text, else by its label or placeholder, else by its native type. Of
 * several views the last one is returned, since it lies in front.
 */
function find(name) {
  const all = [...below(shown)];
  const view =
    all.findLast(
      (view) =>
        view.props.testID === name || (view.type === 'RCTText' && textsOf([view])[0] === name),
    ) ??
    all.findLast(({ props }) => props.accessibilityLabel === name || props.placeholder === name) ??
    all.findLast(({ type }) => type === name);
  if (!view)
    throw new Error(`No "${name}" on the screen, which says: ${textsOf(shown).join(' | ')}`);
  return view;
}

module.exports = {
  WINDOW,
  text: (name) => textsOf([find(name)]).join(' | '),
  props: (name) => find(name).props,
  fire: (name, event, payload) => send(find(name), event, payload),
  press(name) {
    const view = find(name);
    if (view.props.accessibilityState?.disabled) throw new Error(`"${name}" is disabled`);
    const touch = { identifier: 0, pageX: 1, pageY: 1, timestamp: Date.now(), target: view.tag };
    send(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
    send(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
  },
};
