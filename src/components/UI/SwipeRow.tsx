import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';

interface Props {
  /** What the row hides at its right: a control that does something to it. */
  action: ReactNode;
  children: ReactNode;
}

/** Of all rows one is open at a time. */
let openRow: SwipeableMethods | null = null;

/** A row that is swiped to the left to reach an action. A keyboard opens it by reaching the action. */
export function SwipeRow({ action, children }: Props) {
  const view = useRef<View>(null);
  const row = useRef<SwipeableMethods>(null);
  const isSwiped = useClaimedPointer(view);
  const startsDrag = () => {
    isSwiped.set(true);
    if (openRow !== row.current) openRow?.close();
    openRow = row.current;
  };
  const endsDrag = () => isSwiped.set(false);
  const keyboard = {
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
        onSwipeableOpenStartDrag={startsDrag}
        onSwipeableCloseStartDrag={startsDrag}
        onSwipeableWillOpen={endsDrag}
        onSwipeableWillClose={endsDrag}
        renderRightActions={() => (
          <View style={styles.action} {...keyboard}>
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
