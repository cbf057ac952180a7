import type { ReactElement } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { inBrowser } from '@/platform/target';

interface Props {
  testID?: string;
  children: ReactElement;
}

// Browsers do it by themselves: a field loses the focus to a press beside it.
const dismissing = !inBrowser && {
  onStartShouldSetResponder: () => true,
  onResponderRelease: Keyboard.dismiss,
};

/** A tap on it that nothing inside takes closes the keyboard, and the field loses the focus. */
export const KeyboardDismissWrapper = ({ testID, children }: Props) => (
  <View testID={testID} style={styles.area} {...dismissing}>
    {children}
  </View>
);

const styles = StyleSheet.create({ area: { flex: 1 } });
