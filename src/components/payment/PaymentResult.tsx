import { useFocusEffect } from '@react-navigation/native';
import { type ReactNode, useCallback, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BigTickIcon } from '@/components/Icons/BigTickIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { useIsTouchable } from '@/hooks/useIsTouchable';
import { onBackButton } from '@/platform/input/backButton';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { inform } from '@/services/feedback/inform';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

interface Props {
  /** The translated result. */
  title: string;
  /** A smaller text below the title, which scrolls if it is long. */
  text?: string;
  /** Leaves the flow. Android's back button calls this too, since it must not return to the button that pays. */
  onLeave: () => void;
  /** The buttons at the bottom. */
  children: ReactNode;
  /** Use this in flows with black screens. */
  isDark?: boolean;
  testID?: string;
  titleTestID?: string;
}

/** The last screen of a payment flow. */
export function PaymentResult({
  title,
  text,
  onLeave,
  children,
  isDark,
  testID,
  titleTestID,
}: Props) {
  // The buttons lie where the one that pays was, and a second press on that one must not close the result unread.
  const isTouchable = useIsTouchable();
  const leave = useEvent(() => {
    if (isTouchable) onLeave();
    return true;
  });
  useFocusEffect(useCallback(() => onBackButton(leave), [leave]));
  // Nothing stops the browser's Back button, which people press while a payment seems stuck.
  const tellIfUnread = useEvent(() => {
    if (!isTouchable) inform(title, text ?? '');
  });
  useEffect(() => () => tellIfUnread(), [tellIfUnread]);
  return (
    <View style={[styles.screen, isDark && dark.screen]} testID={testID}>
      <View style={styles.result}>
        <View style={[styles.badge, isDark && dark.badge]}>
          <View style={[styles.disc, isDark && dark.disc]}>
            <BigTickIcon size={50} color={isDark ? Colors.black : Colors.white} />
          </View>
        </View>
        <Text role="alert" style={[styles.title, isDark && dark.title]} testID={titleTestID}>
          {title}
        </Text>
        {text ? (
          <ScrollView style={styles.scrollArea}>
            <Text style={styles.text}>{text}</Text>
          </ScrollView>
        ) : null}
      </View>
      <EarlyTouchGuard style={styles.buttons}>{children}</EarlyTouchGuard>
    </View>
  );
}

interface DarkProps extends Omit<Props, 'children' | 'isDark'> {
  buttonTitle: string;
  buttonTestID?: string;
}

/** The last screen of a flow with black screens, whose only button leaves the flow. */
export const DarkPaymentResult = ({
  buttonTitle,
  buttonTestID = 'Result-ReturnButton',
  ...props
}: DarkProps) => (
  <PaymentResult isDark testID="Result-Wrapper" {...props}>
    <Button
      title={buttonTitle}
      theme={EButtonTheme.light}
      onPress={props.onLeave}
      withEnterSubmit
      testID={buttonTestID}
    />
  </PaymentResult>
);

const circle = (size: number) =>
  ({
    alignItems: 'center',
    justifyContent: 'center',
    width: size,
    height: size,
    borderRadius: size / 2,
  }) as const;

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: MetricsSizes.medium, backgroundColor: Colors.white },
  result: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: MetricsSizes.extraLarge },
  badge: { ...circle(140), backgroundColor: Colors.nickel },
  disc: { ...circle(90), backgroundColor: Colors.black },
  title: {
    alignSelf: 'stretch',
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
  },
  scrollArea: {
    flexGrow: 0,
    alignSelf: 'stretch',
    maxHeight: '30%',
    marginTop: -MetricsSizes.medium,
  },
  text: {
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.nickel,
  },
  buttons: { gap: MetricsSizes.small, marginBottom: layoutHelper.getSafeAreaBottomMargin() },
});

const dark = StyleSheet.create({
  screen: { backgroundColor: Colors.black },
  badge: { ...circle(128), backgroundColor: Colors.gray34 },
  disc: { ...circle(96), backgroundColor: Colors.white },
  title: { color: Colors.white },
});
