import { StyleSheet, type TextProps } from 'react-native';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

export const SectionTitle = ({ style, ...props }: TextProps) => (
  <Text role="heading" {...props} style={[styles.title, style]} />
);

const styles = StyleSheet.create({
  title: {
    marginTop: MetricsSizes.medium,
    marginHorizontal: MetricsSizes.large,
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
});
