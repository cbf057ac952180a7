import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';

interface Props {
  /** The control that appears on the right when the row is swiped. */
  action: ReactNode;
  children: ReactNode;
}

/** The row that was swiped last. It closes when another one is swiped. */
let lastSwipedRow: SwipeableMethods | null = null;

/** A row that opens to an action when it is swiped left, or when the action gets the keyboard's focus. */
export function SwipeRow({ action, children }: Props) {
  const view = useRef<View>(null);
  const row = useRef<SwipeableMethods>(null);
  const claimsPointer = useClaimedPointer(view);
  const onDragStart = () => {
    claimsPointer.set(true);
    if (lastSwipedRow !== row.current) lastSwipedRow?.close();
    lastSwipedRow = row.current;
  };
  const onDragEnd = () => claimsPointer.set(false);
  const focusProps = {
    onFocus: () => row.current?.openRight(),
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
        {children}
      </Swipeable>
    </View>
  );
}

const styles = StyleSheet.create({ action: { flexDirection: 'row' } });
