import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { Text } from '../Text';

interface Props {
  title: string;
  hidden: boolean;
  index: number;
  style?: StyleProp<ViewStyle>;
}

/** A word with its number. A hidden word grows into place when it is revealed. */
export function AnimatedListItem({ title, hidden, index, style }: Props) {
  const scale = useSharedValue(hidden ? 0 : 1);
  useEffect(() => {
    if (hidden || scale.get() > 0) return;
    scale.set(withSequence(withTiming(1.2, { duration: 250 }), withTiming(1, { duration: 50 })));
  }, [hidden, scale]);
  const growing = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));

  return (
    <View role="listitem" style={[styles.item, style]}>
      <Text style={[styles.text, styles.index]} testID="OrderedList-Item-Index">
        {`${index}.`}
      </Text>
      <Animated.View style={growing}>
        <Text style={styles.text} testID="OrderedList-Item-Text">
          {title}
        </Text>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  item: { flexDirection: 'row', gap: MetricsSizes.tiny },
  text: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.white },
  index: { flexShrink: 0, minWidth: 22, color: Colors.nickel, fontVariant: ['tabular-nums'] },
});
