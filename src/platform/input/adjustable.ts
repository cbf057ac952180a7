import type { AccessibilityActionEvent } from 'react-native';

/** `steps` is negative for a step down, and infinite for a jump to the highest or lowest value. */
export type OnStep = (steps: number) => void;

const accessibilityActions = [{ name: 'increment' }, { name: 'decrement' }];

/** Returns the props of a view whose value screen readers and arrow keys change in steps. */
export const adjustable = (onStep: OnStep): object => ({
  accessible: true,
  accessibilityRole: 'adjustable',
  accessibilityActions,
  onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
    onStep(nativeEvent.actionName === 'increment' ? 1 : -1),
});
