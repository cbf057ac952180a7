import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';

interface Props {
  /** The control that appears on the right when the row is opened. */
  action: ReactNode;
  /** Renders the row. It should contain a button that calls `open`, since nothing else shows that it opens. */
  children: (open: () => void) => ReactNode;
}

/** The row that was opened last. It closes when another one is opened. */
let lastOpenedRow: SwipeableMethods | null = null;

/** A row that opens to an action when it is swiped left, or when the action gets the keyboard's focus. */
export function SwipeRow({ action, children }: Props) {
  const view = useRef<View>(null);
  const row = useRef<SwipeableMethods>(null);
  const claimsPointer = useClaimedPointer(view);
  const closeOther = () => {
    if (lastOpenedRow !== row.current) lastOpenedRow?.close();
    lastOpenedRow = row.current;
  };
  const open = () => {
    closeOther();
    row.current?.openRight();
  };
  const onDragStart = () => {
    claimsPointer.set(true);
    closeOther();
  };
  const onDragEnd = () => claimsPointer.set(false);
  const focusProps = {
    onFocus: open,
    onBlur: () => row.current?.close(),
  };

  return (
    <View ref={view}>
      <Swipeable
        ref={row}
        friction={1}
        rightThreshold={40}
        overshootRight={false}
        onSwipeableOpenStartDrag={onDragStart}
        onSwipeableCloseStartDrag={onDragStart}
        onSwipeableWillOpen={onDragEnd}
        onSwipeableWillClose={onDragEnd}
        renderRightActions={() => (
          <View style={styles.action} {...focusProps}>
            {action}
          </View>
        )}
      >
        {children(open)}
      </Swipeable>
    </View>
  );
}

const styles = StyleSheet.create({ action: { flexDirection: 'row' } });
