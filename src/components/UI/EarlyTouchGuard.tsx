import { type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useIsTouchable } from '@/hooks/useIsTouchable';
import { CoveredContext } from '@/hooks/useReceivesKeyPresses';

/**
 * Ignores touches of its buttons, and Enter, until they have been on the screen long enough for the user to notice
 * them. Use it where the page before has a button in the same place, which people press twice.
 */
export function EarlyTouchGuard(props: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const isTouchable = useIsTouchable();
  const isCovered = useContext(CoveredContext) || !isTouchable;
  return (
    <CoveredContext value={isCovered}>
      <View style={props.style}>
        {props.children}
        {!isTouchable && <View style={StyleSheet.absoluteFill} collapsable={false} />}
      </View>
    </CoveredContext>
  );
}
