import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { CodeCamera, type CodeCameraProps } from '@/platform/media/CodeCamera';
import { Colors } from '@/theme/theme';

const SIZE = 240;
const sweep = { duration: 1800, easing: Easing.inOut(Easing.quad) };

/** The camera's image with a frame for the QR code. */
export function CodeScanner({ onCode }: CodeCameraProps) {
  const position = useSharedValue(0);
  useEffect(() => {
    position.set(withRepeat(withTiming(1, sweep), -1, true));
  }, [position]);
  const movement = useAnimatedStyle(() => ({
    transform: [{ translateY: position.get() * (SIZE - 2) }],
  }));
  return (
    <View style={styles.view}>
      <CodeCamera onCode={onCode} />
      <View style={styles.frame}>
        <Animated.View style={[styles.line, movement]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.black },
  frame: {
    width: SIZE,
    height: SIZE,
    overflow: 'hidden',
    borderWidth: 2,
    borderRadius: 20,
    borderColor: Colors.white,
  },
  line: { height: 2, backgroundColor: Colors.red },
});
