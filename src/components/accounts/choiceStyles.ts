import { StyleSheet } from 'react-native';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

/** The styles of lists on dark pages from which the user chooses an account or a key. */
export const choiceStyles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    minHeight: 68,
    paddingHorizontal: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.darkCharcoalGray,
    backgroundColor: Colors.aestheticBlack,
  },
  current: { borderColor: Colors.white },
  dimmed: { opacity: 0.3 },
  texts: { flex: 1, gap: MetricsSizes.extraTiny },
  title: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.white,
  },
  subtitle: {
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.small,
    lineHeight: LineHeight.normal,
    color: Colors.nickel,
  },
});
