import { StyleSheet } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';

interface Props {
  title: string;
  onPress: () => void;
  testID: string;
}

/** The button that sets the maximum amount. */
export const MaxButton = ({ title, onPress, testID }: Props) => (
  <PressArea onPress={onPress} hitSlop={MetricsSizes.small} style={styles.button} testID={testID}>
    <Text style={styles.title}>{title.toUpperCase()}</Text>
  </PressArea>
);

const styles = StyleSheet.create({
  button: {
    paddingVertical: MetricsSizes.tiny,
    paddingHorizontal: MetricsSizes.small,
    borderWidth: 1,
    borderColor: Colors.white,
    borderRadius: 8,
  },
  title: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.tiny, color: Colors.white },
});
