import type { ParamListBase, ScreenLayoutArgs } from '@react-navigation/native';
import type {
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { StyleSheet } from 'react-native';
import Animated, { SlideInDown, SlideInRight } from 'react-native-reanimated';
import { inBrowser } from '@/platform/target';

type Layout = ScreenLayoutArgs<
  ParamListBase,
  string,
  NativeStackNavigationOptions,
  NativeStackNavigationProp<ParamListBase>
>;

/** Phones slide a stack's pages in by themselves; in the browser this does. */
export const slidingPages = inBrowser ? SlidingPage : undefined;

function SlidingPage({ children, options: { animation }, route, navigation }: Layout) {
  const isFirst = navigation.getState().routes[0]?.key === route.key;
  if (isFirst || animation === 'none') return children;
  const slide = animation === 'slide_from_bottom' ? SlideInDown : SlideInRight;
  return (
    <Animated.View entering={slide.duration(220)} style={styles.page}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
