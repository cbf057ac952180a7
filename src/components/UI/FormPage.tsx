import { useHeaderHeight } from '@react-navigation/elements';
import type { ReactNode } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet } from 'react-native';
import { inBrowser } from '@/platform/target';
import { MetricsSizes } from '@/types/theme';

/** A page under a header that scrolls its fields above the keyboard. */
export function FormPage({ testID, children }: { testID?: string; children: ReactNode }) {
  return (
    <KeyboardAvoidingView
      behavior="padding"
      enabled={!inBrowser}
      keyboardVerticalOffset={useHeaderHeight()}
      style={styles.page}
    >
      <ScrollView
        bounces={false}
        // A browser would take the focus from a field that it has just scrolled to.
        keyboardDismissMode={inBrowser ? 'none' : 'on-drag'}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        testID={testID}
      >
        {children}
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, gap: MetricsSizes.regular, padding: MetricsSizes.medium },
});
