import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { InfoIcon } from '@/components/Icons/InfoIcon';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/types/theme';
import { Text } from './Text';

interface Props {
  message: string;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** Something to know before going on. */
export const NotificationBanner = ({ message, containerStyle, textStyle }: Props) => (
  <View style={[styles.banner, containerStyle]} testID="notification-container">
    <InfoIcon size={18} testID="info-icon" />
    <Text style={[styles.text, textStyle]} testID="notification-message">
      {message}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    gap: MetricsSizes.small,
    padding: MetricsSizes.regular,
    borderRadius: 8,
    backgroundColor: Colors.infoBlue,
  },
  text: {
    flex: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
});
