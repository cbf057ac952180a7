interface Press {
  key?: string;
  target: EventTarget;
  currentTarget: EventTarget;
  preventDefault(): void;
}

export const pressing = {
  // On phones a press leaves the focus where it is. Here, too: the next Enter belongs to the page, and
  // not to what was clicked last.
  onMouseDown: (press: Press) => press.preventDefault(),

  // React Native for the web lets Space press buttons only, and no check boxes.
  onKeyDown(press: Press) {
    const { key, target, currentTarget } = press;
    if (key !== ' ' || target !== currentTarget || !(target instanceof HTMLDivElement)) return;
    press.preventDefault();
    target.click();
  },
};

export const onLinkKey = (open: () => void) => ({
  onKeyDown(press: Press & { stopPropagation(): void }) {
    if (press.key !== 'Enter') return;
    // A row around the link would take it for a press of its own.
    press.stopPropagation();
    open();
  },
});
