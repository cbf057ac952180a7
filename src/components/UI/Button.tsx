import { memo, type ReactNode } from 'react';
import {
  ActivityIndicator,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { useAfterRender } from '@/hooks/useAfterRender';
import { useEnterSubmit } from '@/hooks/useEnterSubmit';
import { isSecondClick } from '@/platform/input/pressable';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

export const EButtonTheme = {
  dark: 'dark',
  light: 'light',
  darkOutline: 'darkOutline',
  lightOutline: 'lightOutline',
} as const;
export type EButtonTheme = (typeof EButtonTheme)[keyof typeof EButtonTheme];

interface Props {
  onPress: () => void;
  title: string;
  /** An element that is shown in place of the title. */
  titleView?: ReactNode;
  theme?: EButtonTheme;
  disabled?: boolean;
  /** Shows a spinner in place of the title. The button can still be pressed unless it is disabled. */
  isLoading?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
  accessibilityLabel?: string;
  /**
   * In the browser Enter presses the button from anywhere on its screen, even while it is disabled or
   * loading: `onPress` must check whether it may run.
   */
  withEnterSubmit?: boolean;
}

export const Button = memo(function Button({
  onPress,
  title,
  titleView,
  theme = EButtonTheme.dark,
  disabled,
  isLoading,
  style,
  textStyle,
  testID,
  accessibilityLabel,
  withEnterSubmit = false,
}: Props) {
  useEnterSubmit(onPress, !withEnterSubmit);
  const press = useAfterRender(() => {
    if (!disabled) onPress();
  });
  const color = labelColors[theme];
  const label = titleView ?? (
    <Text style={[styles.title, { color }, textStyle]} testID="Button-Text">
      {title}
    </Text>
  );
  return (
    <PressArea
      // The second click of a double click would press the next page's button in the same place.
      onPress={(event) => !isSecondClick(event) && press()}
      disabled={disabled}
      style={[styles.button, styles[theme], disabled && styles.disabled, style]}
      testID={testID}
      aria-label={accessibilityLabel ?? (isLoading ? title : undefined)}
      aria-busy={isLoading}
    >
      {isLoading ? (
        <ActivityIndicator size="small" color={color} testID={testID && `${testID}-Loader`} />
      ) : (
        label
      )}
    </PressArea>
  );
});

const labelColors = {
  dark: Colors.white,
  light: Colors.black,
  darkOutline: Colors.black,
  lightOutline: Colors.white,
};

// The border is subtracted, so that the button is as large as a filled one beside it.
const outline = {
  borderWidth: 1,
  paddingVertical: MetricsSizes.regular - 1,
  paddingHorizontal: MetricsSizes.extraLarge - 1,
  backgroundColor: Colors.transparent,
};

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.extraLarge,
    borderRadius: 8,
    backgroundColor: Colors.white,
  },
  dark: { backgroundColor: Colors.black },
  light: {},
  darkOutline: { ...outline, borderColor: Colors.black },
  lightOutline: { ...outline, borderColor: Colors.white },
  disabled: { opacity: 0.5 },
  title: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    // The line is as high as the spinner, so that the button keeps its size.
    lineHeight: LineHeight.medium,
    textAlign: 'center',
  },
});
