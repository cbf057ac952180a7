import { StyleSheet, type TextProps } from 'react-native';
import { Colors, FontFamily, FontSize, LineHeight } from '@/theme/theme';
import { Text } from './Text';

/** A small heading in capitals above a field or a group of rows. */
export const Caption = ({ style, ...props }: TextProps) => (
  <Text role="heading" {...props} style={[styles.caption, style]} />
);

const styles = StyleSheet.create({
  caption: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.medium,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: Colors.grey,
  },
});
