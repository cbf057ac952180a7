import type { ParamListBase, ScreenLayoutArgs } from '@react-navigation/native';
import type {
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { FadeInDown, FadeInRight } from 'react-native-reanimated';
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
  <ErrorBoundary>{inBrowser ? <ArrivingPage {...page} /> : page.children}</ErrorBoundary>
);

/**
 * Phones slide pages in by themselves. In the browser the page before is gone at once, so that a new
 * one comes from near by.
 */
function ArrivingPage({ children, options: { animation }, route, navigation }: Page) {
  const isFirst = navigation.getState().routes[0]?.key === route.key;
  if (isFirst || animation === 'none') return children;
  const arrival = animation === 'slide_from_bottom' ? FadeInDown : FadeInRight;
  return (
    <Animated.View entering={arrival.duration(180)} style={styles.page}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
