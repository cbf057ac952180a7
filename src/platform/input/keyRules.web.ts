import { ignoreDoubleEnter } from './doubleEnter';
import { keepFocus } from './keepFocus';

/** Only this inline style tells which elements are rows of a FlashList. */
const LIST_ROW = '[style^="flex-direction: column; position: absolute"]';

/**
 * Puts the elements of a list into the order in which the user sees them, which Tab then follows.
 * FlashList mixes them up, because it reuses the elements of rows that have scrolled away.
 */
function sortRows(list: Element) {
  const rows = [...list.querySelectorAll<HTMLElement>(`:scope > ${LIST_ROW}`)];
  const sorted = [...rows].sort((a, b) => a.offsetTop - b.offsetTop || a.offsetLeft - b.offsetLeft);
  if (sorted.every((row, index) => row === rows[index])) return;
  // An element that is moved loses the focus, so the focused row stays and the others move around it.
  const fixed = sorted.find((row) => row.matches(':focus-within')) ?? rows[0];
  if (!fixed) return;
  const fixedIndex = sorted.indexOf(fixed);
  fixed.before(...sorted.slice(0, fixedIndex));
  fixed.after(...sorted.slice(fixedIndex + 1));
}

function onKeyDown(event: KeyboardEvent) {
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
  window.addEventListener('keydown', onKeyDown, options);
  const stops = [keepFocus(), ignoreDoubleEnter()];
  return () => {
    window.removeEventListener('keydown', onKeyDown, options);
    for (const stop of stops) stop();
  };
}
