/*
 * Gives the steps of the wizard a common layout: scrolling content above a footer with the main
 * button, all kept above the keyboard. The calling step decides when the button is disabled and
 * what submitting does.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AboveKeyboard } from '@/components/UI/AboveKeyboard';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { MetricsSizes } from '@/theme/theme';

interface Props {
  /** The content, which scrolls if the screen is too small for it. */
  children: ReactNode;
  /** Content that stays visible above the button. */
  footer?: ReactNode;
  buttonTitle: string;
  /**
   * Not called while disabled is set, because the press handler checks that itself as well as
   * passing it to the button.
   */
  onSubmit: () => void;
  disabled?: boolean;
  isLoading?: boolean;
  /**
   * The prefix of two test IDs: SelectTavroStakingAmount gives SelectTavroStakingAmount-Wrapper
   * and SelectTavroStakingAmount-Button.
   */
  testID: string;
}

/** One step of the delegation wizard. The Enter key presses its main button, too. */
export function StepPage({ children, footer, onSubmit, disabled, testID, ...button }: Props) {
  return (
    <AboveKeyboard testID={`${testID}-Wrapper`}>
      <ScrollView
        bounces={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
      <View style={styles.footer}>
        {footer}
        <EarlyTouchGuard>
          <Button
            title={button.buttonTitle}
            theme={EButtonTheme.light}
            onPress={() => !disabled && onSubmit()}
            disabled={disabled}
            isLoading={button.isLoading}
            withEnterSubmit
            testID={`${testID}-Button`}
          />
        </EarlyTouchGuard>
      </View>
    </AboveKeyboard>
  );
}

/**
 * flexGrow makes short content fill the height of the scroll view. The amount step needs this, as
 * its entry area grows into the free space and spreads its parts there.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: MetricsSizes.small, paddingHorizontal: MetricsSizes.large },
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
