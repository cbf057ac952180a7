import { ignoreDoubleEnter } from './doubleEnter';
import { keepFocus } from './keepFocus';

/** A row of a FlashList, by the style that the list writes into it. */
const ROW = '[style^="flex-direction: column; position: absolute"]';

/** A list gives the elements of rows that have scrolled away to new rows, and Tab follows the elements. */
function sortRows(list: Element) {
  const rows = [...list.querySelectorAll<HTMLElement>(`:scope > ${ROW}`)];
  const sorted = [...rows].sort((a, b) => a.offsetTop - b.offsetTop || a.offsetLeft - b.offsetLeft);
  if (sorted.every((row, index) => row === rows[index])) return;
  // An element that is moved loses the focus, so the others move around that one.
  const fixed = sorted.find((row) => row.matches(':focus-within')) ?? rows[0];
  if (!fixed) return;
  const place = sorted.indexOf(fixed);
  fixed.before(...sorted.slice(0, place));
  fixed.after(...sorted.slice(place + 1));
}

function pressed(event: KeyboardEvent) {
  const { key, repeat, target } = event;
  if (key === 'Tab') {
    const lists = new Set([...document.querySelectorAll(ROW)].map((row) => row.parentElement));
    for (const list of lists) if (list) sortRows(list);
  }
  // A key that is held presses once. It must not go on to confirm what that press has opened.
  const isOnControl = target instanceof Element && target.matches('button, [role][tabindex="0"]');
  if (repeat && (key === 'Enter' || (key === ' ' && isOnControl))) {
    event.preventDefault();
    event.stopPropagation();
  }
}

export function applyKeyRules(): () => void {
  // Buttons and fields keep their keys from the rest of the page, so this listens before they do.
  const options = { capture: true };
  window.addEventListener('keydown', pressed, options);
  const stops = [keepFocus(), ignoreDoubleEnter()];
  return () => {
    window.removeEventListener('keydown', pressed, options);
    for (const stop of stops) stop();
  };
}
