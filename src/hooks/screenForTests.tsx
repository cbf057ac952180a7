/*
 * Gives hook tests a fake navigation object through React Navigation's context. The focus and blur
 * functions set one shared flag and then call the listeners registered for that event.
 */
import { NavigationContext } from '@react-navigation/native';
import { act } from '@testing-library/react';
import type { ComponentProps, ReactNode } from 'react';

type Navigation = NonNullable<ComponentProps<typeof NavigationContext.Provider>['value']>;

/** Creates a screen of a navigator that gains and loses the focus when a test says so. */
export function screenForTests() {
  let hasFocus = true;
  const listeners = new Set<[event: string, listener: () => void]>();
  const navigation: unknown = {
    isFocused: () => hasFocus,
    addListener: (event: string, listener: () => void) => {
      // A new entry for each call keeps two registrations of the same function apart, so removing
      // one leaves the other.
      const entry: [string, () => void] = [event, listener];
      listeners.add(entry);
      return () => listeners.delete(entry);
    },
  };
  const emit = (name: 'focus' | 'blur') =>
    act(() => {
      // The flag changes first, so a listener that calls isFocused sees the new state.
      hasFocus = name === 'focus';
      // The copy keeps listeners added during the loop out of this event.
      for (const [event, listener] of [...listeners]) if (event === name) listener();
    });
  return {
    wrapper: ({ children }: { children: ReactNode }) => (
      <NavigationContext value={navigation as Navigation}>{children}</NavigationContext>
    ),
    focus: () => emit('focus'),
    blur: () => emit('blur'),
  };
}
