import { useHeaderHeight } from '@react-navigation/elements';
import { KeyboardAvoidingView, StyleSheet, type ViewProps } from 'react-native';
import { inBrowser } from '@/platform/target';

/** Fills the space between the header and the on-screen keyboard. Browsers resize the page by themselves. */
export function AboveKeyboard({ style, ...props }: ViewProps) {
  return (
    <KeyboardAvoidingView
      {...props}
      behavior="padding"
      enabled={!inBrowser}
      keyboardVerticalOffset={useHeaderHeight()}
      style={[styles.page, style]}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
