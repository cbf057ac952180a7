import type { AccessibilityActionEvent } from 'react-native';

/** `steps` is infinite for a jump to either end. */
export type OnStep = (steps: number) => void;

const accessibilityActions = [{ name: 'increment' }, { name: 'decrement' }];

/** Props for a view whose value moves in steps: by a screen reader's swipes, or the arrow keys. */
export const adjustable = (onStep: OnStep): object => ({
  accessible: true,
  accessibilityRole: 'adjustable',
  accessibilityActions,
  onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
    onStep(nativeEvent.actionName === 'increment' ? 1 : -1),
});
