import { useHeaderHeight } from '@react-navigation/elements';
import { KeyboardAvoidingView, StyleSheet, type ViewProps } from 'react-native';
import { inBrowser } from '@/platform/target';

/** Fills a screen below its header down to the on-screen keyboard. Browsers do that by themselves. */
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
