import type { ParamListBase, ScreenLayoutArgs } from '@react-navigation/native';
import type {
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { SlideInDown, SlideInRight } from 'react-native-reanimated';
import { inBrowser } from '@/platform/target';
import { ErrorBoundary } from './ErrorBoundary';

type Page = ScreenLayoutArgs<
  ParamListBase,
  string,
  NativeStackNavigationOptions,
  NativeStackNavigationProp<ParamListBase>
>;

/** Around every page of a stack: what goes wrong in one stays in it. */
export const pageLayout = (page: Page): ReactElement => (
  <ErrorBoundary>{inBrowser ? <SlidingPage {...page} /> : page.children}</ErrorBoundary>
);

/** Phones slide pages in by themselves. */
function SlidingPage({ children, options: { animation }, route, navigation }: Page) {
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
