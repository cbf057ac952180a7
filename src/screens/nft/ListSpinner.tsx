import { ActivityIndicator, StyleSheet } from 'react-native';
import { Colors, MetricsSizes } from '@/theme/theme';

/** Above or below the rows of a list, while they load. */
export const ListSpinner = ({ isDark = false }) => (
  <ActivityIndicator
    size="large"
    color={isDark ? Colors.white : Colors.black}
    style={styles.room}
  />
);

const styles = StyleSheet.create({ room: { marginVertical: MetricsSizes.large } });
