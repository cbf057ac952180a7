/** Browsers treat two clicks within about this time as a double click. */
const DOUBLE_PRESS_MS = 500;

/**
 * Keeps the second of two quick presses of Enter from submitting the page that the first has opened.
 * That page may be a payment's confirmation, which no PIN protects in the browser.
 */
export function ignoreDoubleEnter(): () => void {
  let lastEnter: number | undefined;
  let isSecond = false;

  function recordInput(event: Event) {
    const isEnter = event instanceof KeyboardEvent && event.key === 'Enter';
    isSecond = isEnter && lastEnter !== undefined && event.timeStamp - lastEnter < DOUBLE_PRESS_MS;
    lastEnter = isEnter ? event.timeStamp : undefined;
  }
  // Enter submits a page with the event `keypress` (see `onEnterKey`). Buttons do not listen to it, so a
  // double Enter on a digit of a keypad still types it twice.
  const stopSecondEnter = (event: Event) => isSecond && event.stopPropagation();

  const listeners = Object.entries({
    keydown: recordInput,
    pointerdown: recordInput,
    input: recordInput,
    keypress: stopSecondEnter,
  });
  const options = { capture: true };
  for (const [type, listener] of listeners) window.addEventListener(type, listener, options);
  return () => {
    for (const [type, listener] of listeners) window.removeEventListener(type, listener, options);
  };
}
