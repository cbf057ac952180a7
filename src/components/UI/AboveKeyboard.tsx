import { useHeaderHeight } from '@react-navigation/elements';
import { KeyboardAvoidingView, StyleSheet, View, type ViewProps } from 'react-native';
import { inBrowser } from '@/platform/target';

/** Fills the space between the header and the on-screen keyboard. Browsers resize the page by themselves. */
export function AboveKeyboard({ style, ...props }: ViewProps) {
  return (
    // If the header has a background of its own, the navigator renders that above the page, in the same view. Without
    // this `View`, KeyboardAvoidingView would add the header's height twice.
    <View style={styles.page}>
      <KeyboardAvoidingView
        {...props}
        behavior="padding"
        enabled={!inBrowser}
        keyboardVerticalOffset={useHeaderHeight()}
        style={[styles.page, style]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
