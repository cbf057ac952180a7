import { ignoreDoubleEnter } from './doubleEnter';
import { keepFocus } from './keepFocus';

/** FlashList gives its rows no other mark than this inline style. */
const LIST_ROW = '[style^="flex-direction: column; position: absolute"]';

/** FlashList reuses the elements of rows that have scrolled away, and Tab follows the order of elements. */
function sortRows(list: Element) {
  const rows = [...list.querySelectorAll<HTMLElement>(`:scope > ${LIST_ROW}`)];
  const sorted = [...rows].sort((a, b) => a.offsetTop - b.offsetTop || a.offsetLeft - b.offsetLeft);
  if (sorted.every((row, index) => row === rows[index])) return;
  // Moving an element takes its focus away, so the others are moved around the focused one.
  const fixed = sorted.find((row) => row.matches(':focus-within')) ?? rows[0];
  if (!fixed) return;
  const place = sorted.indexOf(fixed);
  fixed.before(...sorted.slice(0, place));
  fixed.after(...sorted.slice(place + 1));
}

function pressed(event: KeyboardEvent) {
  const { key, repeat, target } = event;
  if (key === 'Tab') {
    const lists = new Set([...document.querySelectorAll(LIST_ROW)].map((row) => row.parentElement));
    for (const list of lists) if (list) sortRows(list);
  }
  // A held key presses once: its repeats would confirm what the first press has opened.
  const isOnControl = target instanceof Element && target.matches('button, [role][tabindex="0"]');
  if (repeat && (key === 'Enter' || (key === ' ' && isOnControl))) {
    event.preventDefault();
    event.stopPropagation();
  }
}

export function applyKeyRules(): () => void {
  // Buttons and fields stop their key events, so this listener runs in the capture phase, before they do.
  const options = { capture: true };
  window.addEventListener('keydown', pressed, options);
  const stops = [keepFocus(), ignoreDoubleEnter()];
  return () => {
    window.removeEventListener('keydown', pressed, options);
    for (const stop of stops) stop();
  };
}
