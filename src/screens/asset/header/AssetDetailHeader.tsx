import { StyleSheet, View } from 'react-native';
import { TRANSFERS_HEADER_HEIGHT } from '@/platform/layout/constants';
import { Colors, MetricsSizes } from '@/theme/theme';
import { ActionsButtons } from './ActionsButtons';
import { Balance } from './Balance';
import { useHeaderAnimatedMeasurements } from './headerAnimation';

/** On an iPhone without a notch the usual height is too small for the balance and the buttons. */
export const HEADER_HEIGHT = Math.max(TRANSFERS_HEADER_HEIGHT, 180);

/** Shows the balance of the active asset and the buttons for its actions. */
export function AssetDetailHeader() {
  const { transYValue } = useHeaderAnimatedMeasurements();
  return (
    <View style={styles.header} testID="AssetDetailHeader">
      <Balance transYValue={transYValue} />
      <View style={styles.actions}>
        <ActionsButtons />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    height: HEADER_HEIGHT,
    alignItems: 'center',
    paddingTop: MetricsSizes.regular,
    backgroundColor: Colors.white,
  },
  actions: { flex: 1, justifyContent: 'center' },
});
