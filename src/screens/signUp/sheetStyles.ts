import { StyleSheet } from 'react-native';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

/** The styles of the dark sheets in the sign-up. */
export const sheetStyles = StyleSheet.create({
  sheet: {
    paddingTop: MetricsSizes.large,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.white,
  },
  text: {
    marginTop: MetricsSizes.small,
    marginBottom: MetricsSizes.large,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.philippineSilver,
  },
});
