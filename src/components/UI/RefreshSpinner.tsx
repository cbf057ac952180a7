import { ActivityIndicator, StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { Colors } from '@/theme/theme';

interface Props {
  isShown: boolean;
  color?: string;
  testID?: string;
}

/** The spinner appears after a delay, since it would only flash during most refreshes. */
const delayedFadeIn = FadeIn.delay(400).duration(200);

/** A spinner for refreshes. It always takes up its space, so that nothing beside it moves. */
export const RefreshSpinner = ({ isShown, color = Colors.black, testID }: Props) => (
  <View style={styles.space}>
    {isShown && (
      <Animated.View entering={delayedFadeIn}>
        <ActivityIndicator size="small" color={color} testID={testID} />
      </Animated.View>
    )}
  </View>
);

const styles = StyleSheet.create({
  space: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
});
