/*
 * Supplies the common layout of the sign-up pages: a scrolling column with an optional footer
 * below it, and matching text and button styles. Exactly one of the two parts carries the bottom
 * safe area margin: the footer if there is one, otherwise the scrolled content. The text
 * components put the caller's style after their own, so a screen can override single values.
 */
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, StyleSheet, type TextProps, View } from 'react-native';
import { AboveKeyboard } from '@/components/UI/AboveKeyboard';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { KeyboardDismissWrapper } from '@/components/UI/KeyboardDismissWrapper';
import { Text } from '@/components/UI/Text';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

/**
 * The presence of the footer also decides the padding of the content, so pass nothing instead of
 * an element that renders empty.
 */
interface Props {
  testID?: string;
  /** Content that stays below the rest and above the keyboard. */
  footer?: ReactNode;
  children: ReactNode;
}

/** The page of one step of the sign-up. */
export function Step({ testID, footer, children }: Props) {
  return (
    <AboveKeyboard style={styles.page}>
      <KeyboardDismissWrapper testID={testID}>
        <View style={styles.column}>
          <ScrollView
            bounces={false}
            showsVerticalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            // Without a footer the content scrolls to the screen's end: the quiz is higher than a small phone.
            contentContainerStyle={[styles.content, !footer && styles.end]}
          >
            {children}
          </ScrollView>
          {footer && <View style={[styles.footer, styles.end]}>{footer}</View>}
        </View>
      </KeyboardDismissWrapper>
    </AboveKeyboard>
  );
}

/**
 * The role stands before the spread props, so a caller can replace it. The style is taken out of
 * the props and merged, because spreading it would drop the base style.
 */
export const Title = ({ style, ...props }: TextProps) => (
  <Text role="heading" {...props} style={[styles.title, style]} />
);

export const Description = ({ style, ...props }: TextProps) => (
  <Text {...props} style={[styles.description, style]} />
);

export const Note = ({ style, ...props }: TextProps) => (
  <Text {...props} style={[styles.note, style]} />
);

/** A button that cannot be pressed while it shows its spinner. */
export const StepButton = ({ disabled, ...props }: ComponentProps<typeof Button>) => (
  <Button
    {...props}
    theme={EButtonTheme.light}
    disabled={disabled || props.isLoading}
    style={disabled && styles.disabled}
  />
);

/**
 * The content grows to at least the height of the scroll view, which lets a child with an
 * automatic top margin sit at the bottom. The dimmed style is for a button disabled by its screen;
 * one that is merely loading cannot be pressed either but keeps its full opacity. The layout
 * helper's values are read once, when this module loads.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: Colors.black },
  column: { flex: 1 },
  content: { flexGrow: 1, paddingTop: MetricsSizes.small, paddingHorizontal: MetricsSizes.medium },
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.medium,
  },
  end: { paddingBottom: layoutHelper.getSafeAreaBottomMargin() },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: layoutHelper.selectSmallScreenWidth(FontSize.extraLarge, FontSize.subHuge),
    lineHeight: LineHeight.huge,
    color: Colors.white,
  },
  description: {
    marginTop: MetricsSizes.small,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.philippineSilver,
  },
  note: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.nickel },
  disabled: { opacity: 0.3 },
});
