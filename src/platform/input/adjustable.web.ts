/*
 * Makes a view a focusable slider whose keys become steps: ArrowUp gives 1, PageDown gives -10 and
 * Home gives negative infinity.
 */
import type { KeyboardEvent } from 'react';
import type { OnStep } from './adjustable';

const stepsByKey = new Map([
  ['ArrowRight', 1],
  ['ArrowUp', 1],
  ['ArrowLeft', -1],
  ['ArrowDown', -1],
  ['PageUp', 10],
  ['PageDown', -10],
  ['End', Number.POSITIVE_INFINITY],
  ['Home', Number.NEGATIVE_INFINITY],
]);

export const adjustable = (onStep: OnStep): object => ({
  role: 'slider',
  tabIndex: 0,
  onKeyDown(event: KeyboardEvent) {
    const steps = stepsByKey.get(event.key);
    // Alt and an arrow go back or forward in the browser.
    if (!steps || event.altKey || event.ctrlKey || event.metaKey) return;
    // Otherwise the same key would also scroll the page.
    event.preventDefault();
    onStep(steps);
  },
});
