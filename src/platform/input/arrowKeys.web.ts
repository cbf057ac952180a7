import type { KeyboardEvent } from 'react';

const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

const groups = new Map<string, object>();

function groupOf(role: string): object {
  return {
    onKeyDown(event: KeyboardEvent) {
      const { key, currentTarget } = event;
      // Alt and an arrow go back or forward in the browser.
      if (event.altKey || event.ctrlKey || event.metaKey) return;
      const members = [...currentTarget.querySelectorAll<HTMLElement>(`[role=${role}]`)];
      const current = members.findIndex((member) => member.matches(':focus'));
      const step = steps[key];
      // When no member has the focus, up leads to the last one and down to the first.
      const next = step && (current < 0 && step < 0 ? -1 : current + step);
      const member =
        { Home: members[0], End: members.at(-1) }[key] ??
        (next !== undefined && members.at(next % members.length));
      if (!member) return;
      event.preventDefault();
      member.focus();
    },
  };
}

/** Returns the same object at every call, so that the group does not render again. */
export function arrowKeys(role: 'tab' | 'radio' | 'menuitem'): object {
  const group = groups.get(role) ?? groupOf(role);
  groups.set(role, group);
  return group;
}
