import { type ParamListBase, type ScreenLayoutArgs, useIsFocused } from '@react-navigation/native';
import type {
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { type ReactElement, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DoubleTapGuard } from '@/components/UI/overlay/DoubleTapGuard';
import { focusPage, keyboardFocus } from '@/platform/input/focus';
import { isMotionReduced } from '@/platform/layout/reducedMotion';
import { inBrowser } from '@/platform/target';
import { EScreens } from '@/types/screens';
import { useIsExpiredConfirmation } from './confirmations';
import { ErrorBoundary } from './ErrorBoundary';

type PageProps = ScreenLayoutArgs<
  ParamListBase,
  string,
  NativeStackNavigationOptions,
  NativeStackNavigationProp<ParamListBase>
>;

/**
 * An option for every stack. From iOS 26 on, a swipe anywhere on a page would go back, even one from the second tab to the
 * first. With this option only a swipe from the edge of the screen does so, as on older iPhones.
 */
export const backFromEdge = { fullScreenGestureEnabled: false };

/** Wraps every page of a stack, so that an error in one page stays in it. */
export const pageLayout = (props: PageProps): ReactElement => (
  <ErrorBoundary>
    <Page {...props} />
  </ErrorBoundary>
);

function Page({ children, options: { animation }, route, navigation }: PageProps) {
  // A stack may begin with several pages. Those below the top one are not rendered until the user
  // goes back to them.
  const isShown = useIsFocused();
  const [wasShown, setShown] = useState(isShown);
  if (isShown && !wasShown) setShown(true);
  // A user who comes back to the page finds the focus where it was.
  const page = useRef<View>(null);
  const focusedElement = useRef<unknown>(null);
  useLayoutEffect(() => {
    if (isShown) return focusPage(page.current, focusedElement.current);
    if (page.current) focusedElement.current = keyboardFocus();
  }, [isShown]);
  const isExpired = useIsExpiredConfirmation(route, navigation);
  if (!wasShown || isExpired) return null;
  const content = (
    <>
      {children}
      {/* People who know their PIN type it as soon as they see the keypad. */}
      {route.name !== EScreens.PinCode && <DoubleTapGuard />}
    </>
  );
  if (!inBrowser) return content;

  // Phones slide pages in by themselves. In the browser the previous page disappears at once, so
  // the new one moves in over a short distance only.
  const isFirst = navigation.getState().routes[0]?.key === route.key;
  const isAnimated = !isFirst && animation !== 'none' && !isMotionReduced();
  const slideIn = animation === 'slide_from_bottom' ? styles.fromBelow : styles.fromRight;
  return (
    <View ref={page} tabIndex={-1} {...pageAttribute} style={[styles.page, isAnimated && slideIn]}>
      {content}
    </View>
  );
}

/** `keepFocus` uses this attribute to find the page in front. */
const pageAttribute = { dataSet: { page: '' } };

/**
 * Returns a CSS animation, which react-native-web supports but React Native's types do not know.
 */
const slideInFrom = (transform: string): object => ({
  animationKeyframes: { from: { opacity: 0, transform } },
  animationDuration: '180ms',
});

const styles = StyleSheet.create({
  page: { flex: 1, outlineWidth: 0 },
  fromBelow: slideInFrom('translateY(25px)'),
  fromRight: slideInFrom('translateX(25px)'),
});
