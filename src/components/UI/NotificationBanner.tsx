import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { InfoIcon } from '@/components/Icons/InfoIcon';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { Text } from './Text';

const variants = { info: { Icon: InfoIcon, backgroundColor: Colors.infoBlue } };

interface Props {
  type?: keyof typeof variants;
  message: string;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** A hint that the user should read before going on. */
export function NotificationBanner({ type = 'info', message, containerStyle, textStyle }: Props) {
  const { Icon, backgroundColor } = variants[type];
  return (
    <View
      style={[styles.banner, { backgroundColor }, containerStyle]}
      testID="notification-container"
    >
      <Icon size={18} testID={`${type}-icon`} />
      <Text style={[styles.text, textStyle]} testID="notification-message">
        {message}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    gap: MetricsSizes.small,
    padding: MetricsSizes.regular,
    borderRadius: 8,
  },
  text: {
    flex: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
});
