import type { KeyboardEvent } from 'react';

const stepsByKey = new Map([
  ['ArrowRight', 1],
  ['ArrowDown', 1],
  ['ArrowLeft', -1],
  ['ArrowUp', -1],
]);

/** Returns the control to which the key moves the focus, if any. */
function controlAfter(key: string, controls: HTMLElement[]): HTMLElement | undefined {
  if (key === 'Home') return controls[0];
  if (key === 'End') return controls.at(-1);
  const step = stepsByKey.get(key);
  if (!step) return undefined;
  const current = controls.findIndex((control) => control.matches(':focus'));
  // When no control has the focus, up leads to the last one and down to the first.
  if (current < 0 && step < 0) return controls.at(-1);
  return controls.at((current + step) % controls.length);
}

const propsByRole = new Map<string, object>();

function groupProps(role: string): object {
  return {
    onKeyDown(event: KeyboardEvent) {
      // Alt and an arrow go back or forward in the browser.
      if (event.altKey || event.ctrlKey || event.metaKey) return;
      const controls = event.currentTarget.querySelectorAll<HTMLElement>(`[role=${role}]`);
      const control = controlAfter(event.key, [...controls]);
      if (!control) return;
      event.preventDefault();
      control.focus();
    },
  };
}

/** Returns the same object at every call, so that the group does not render again. */
export function arrowKeys(role: 'tab' | 'radio' | 'menuitem'): object {
  const props = propsByRole.get(role) ?? groupProps(role);
  propsByRole.set(role, props);
  return props;
}
