import type { ReactElement } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { inBrowser } from '@/platform/target';

interface Props {
  testID?: string;
  children: ReactElement;
}

// In browsers a field loses the focus by itself when something else is pressed.
const dismissProps = !inBrowser && {
  onStartShouldSetResponder: () => true,
  onResponderRelease: Keyboard.dismiss,
};

/** Closes the on-screen keyboard at a tap that nothing inside this view handles. */
export const KeyboardDismissWrapper = ({ testID, children }: Props) => (
  <View testID={testID} style={styles.area} {...dismissProps}>
    {children}
  </View>
);

const styles = StyleSheet.create({ area: { flex: 1 } });
