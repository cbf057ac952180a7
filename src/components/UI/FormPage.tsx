/*
 * Wraps the fields in a scroll view that keeps clear of the keyboard. With `handled`, a button
 * reacts to the first tap while the keyboard is open, instead of the tap only closing it.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { MetricsSizes } from '@/theme/theme';
import { AboveKeyboard } from './AboveKeyboard';

/** A page whose fields scroll in the space between the header and the on-screen keyboard. */
export function FormPage({ testID, children }: { testID?: string; children: ReactNode }) {
  return (
    <AboveKeyboard>
      <ScrollView
        bounces={false}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        testID={testID}
      >
        {children}
      </ScrollView>
    </AboveKeyboard>
  );
}

/**
 * `flexGrow` makes short content fill the page, while longer content still scrolls.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: MetricsSizes.regular, padding: MetricsSizes.medium },
});
