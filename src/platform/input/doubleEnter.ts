/** Milliseconds, as for a double click. */
const DOUBLE_PRESS = 500;

/**
 * In the browser: of Enter pressed twice in a row, the second does not submit the page that the first
 * has opened. That may be a payment's confirmation, and the browser build has no PIN behind it.
 */
export function ignoreDoubleEnter(): () => void {
  let lastEnter: number | undefined;
  let isSecond = false;

  function note(event: Event) {
    const isEnter = event instanceof KeyboardEvent && event.key === 'Enter';
    isSecond = isEnter && lastEnter !== undefined && event.timeStamp - lastEnter < DOUBLE_PRESS;
    lastEnter = isEnter ? event.timeStamp : undefined;
  }
  // Only `onEnterKey` waits for this event. A focused key of a keypad still types twice.
  const holdBack = (event: Event) => isSecond && event.stopPropagation();

  const listeners = Object.entries({
    keydown: note,
    pointerdown: note,
    input: note,
    keypress: holdBack,
  });
  const options = { capture: true };
  for (const [type, listener] of listeners) window.addEventListener(type, listener, options);
  return () => {
    for (const [type, listener] of listeners) window.removeEventListener(type, listener, options);
  };
}
