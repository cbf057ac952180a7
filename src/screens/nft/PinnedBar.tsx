import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ButtonIconProps } from '@/components/UI/ButtonIcon';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { HEADER_MIN_HEIGHT, STATUSBAR_HEIGHT } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';

const BUTTON_SIZE = 35;

/**
 * A row of buttons over the top of a screen. Presses between the buttons reach the content below.
 */
export const PinnedBar = ({ children }: { children: ReactNode }) => (
  <View style={styles.bar}>{children}</View>
);

export const BarButton = ({ style, ...button }: ButtonIconProps) => (
  <CircleButtonIcon size={BUTTON_SIZE} style={[styles.button, style]} {...button} />
);

export const barStyles = StyleSheet.create({
  title: {
    flex: 1,
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.regular,
    pointerEvents: 'none',
  },
});

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: HEADER_MIN_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: MetricsSizes.small,
    paddingTop: STATUSBAR_HEIGHT,
    paddingHorizontal: MetricsSizes.regular,
    pointerEvents: 'box-none',
  },
  button: { backgroundColor: Colors.transparent },
});
