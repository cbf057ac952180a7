import { useLayoutEffect, useReducer, useRef } from 'react';

/**
 * Returns a ref to the newest value, and a function that changes both the ref and the state. A busy phone hands over
 * several taps and typed characters in one batch, between which React does not render. What the next one does must
 * depend on the ref, since the rendered value lacks the ones before.
 */
export function useLatestValue<Value>(value: Value, setValue: (value: Value) => void) {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  // The owner of the state can refuse a value without a new render, and the ref must forget it all the same.
  const [, render] = useReducer((changes: number) => changes + 1, 0);
  const change = (newValue: Value) => {
    latest.current = newValue;
    render();
    setValue(newValue);
  };
  return [latest, change] as const;
}
