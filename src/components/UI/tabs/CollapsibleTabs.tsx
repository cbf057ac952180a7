import { type ReactNode, useMemo, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  cancelAnimation,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDecay,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useEvent } from '@/hooks/useEvent';
import { inBrowser, target } from '@/platform/target';
import { Colors } from '@/types/theme';
import { CustomTabBar, type TabBarProps } from './CustomTabBar';
import { FocusedTabContext, TabNameContext, TabsContext, type TabsState } from './tabsContext';

export interface Tab {
  name: string;
  /** Translated. */
  label: string;
  /** Built when the tab is first shown, and kept from then on. */
  content: ReactNode;
}

interface Props {
  tabs: readonly Tab[];
  initialTabName?: string;
  onTabChange?: (name: string) => void;
  header?: ReactNode;
  /** Measured if absent. */
  headerHeight?: number;
  /** What stays of the header when it is closed. */
  minHeaderHeight?: number;
  /** From this part of its way on a header that is let go closes. Without it, it stays as it is. */
  snapThreshold?: number;
  renderTabBar?: (props: TabBarProps) => ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Lies above all, and may follow `useHeaderOffset`. */
  children?: ReactNode;
}

const TAB_BAR_HEIGHT = 48;

/**
 * Tabs below a header that moves away as their content scrolls. The content scrolls in a
 * `TabScrollView`, `TabFlatList` or `TabFlashList`.
 */
export function CollapsibleTabs({ tabs, header, minHeaderHeight = 0, ...props }: Props) {
  const { snapThreshold, onTabChange, renderTabBar = CustomTabBar } = props;
  const indexOf = (name: string) => tabs.findIndex((tab) => tab.name === name);

  const first = props.initialTabName ?? tabs[0]?.name ?? '';
  const [focusedTab, setFocusedTab] = useState(first);
  const [shown, setShown] = useState<readonly string[]>([first]);
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [measured, setMeasured] = useState(0);
  const headerHeight = header ? (props.headerHeight ?? measured) : 0;
  const range = Math.max(0, headerHeight - minHeaderHeight);
  const topHeight = headerHeight + TAB_BAR_HEIGHT;

  const headerOffset = useSharedValue(0);
  const offsets = useSharedValue<Record<string, number>>({});
  const focused = useSharedValue(first);
  const drive = useSharedValue(-1);
  const move = useSharedValue({ tab: '', to: 0, order: 0 });
  const isTouched = useSharedValue(false);
  /** Index of the tab in view, with fractions on the way from one to the next. */
  const position = useSharedValue(indexOf(first));
  const state = useMemo<TabsState>(
    () => ({
      headerOffset,
      offsets,
      focused,
      drive,
      move,
      isTouched,
      snapThreshold,
      range,
      topHeight,
      height: size.height,
    }),
    [
      headerOffset,
      offsets,
      focused,
      drive,
      move,
      isTouched,
      snapThreshold,
      range,
      topHeight,
      size.height,
    ],
  );

  const show = (name: string | undefined) => {
    if (name !== undefined && !shown.includes(name)) setShown([...shown, name]);
  };
  const select = useEvent((name: string) => {
    position.set(withTiming(indexOf(name), { duration: 240 }));
    if (name === focusedTab) return;
    cancelAnimation(drive);
    // Content that is scrolled past the header keeps its place and the header closes. Any other is
    // moved to where the header is.
    const offset = offsets.get()[name] ?? 0;
    if (offset > range) headerOffset.set(withTiming(range, { duration: 200 }));
    else move.set({ tab: name, to: headerOffset.get(), order: move.get().order + 1 });
    focused.set(name);
    show(name);
    setFocusedTab(name);
    onTabChange?.(name);
  });

  // The header lies above the lists, so they are moved by hand when it is dragged or wheeled.
  const from = useSharedValue(0);
  const dragHeader = Gesture.Pan()
    .activeOffsetY([-8, 8])
    .failOffsetX([-16, 16])
    .onStart(() => {
      cancelAnimation(drive);
      isTouched.set(true);
      from.set(offsets.get()[focused.get()] ?? 0);
    })
    .onUpdate(({ translationY }) => drive.set(Math.max(0, from.get() - translationY)))
    .onEnd(({ velocityY }) => {
      drive.set(withDecay({ velocity: -velocityY, clamp: [0, Number.MAX_SAFE_INTEGER] }));
    })
    .onFinalize(() => isTouched.set(false));
  const wheel = {
    onWheel: ({ deltaY }: { deltaY: number }) =>
      drive.set(Math.max(0, (offsets.get()[focused.get()] ?? 0) + deltaY)),
  };

  const showNeighbour = useEvent((step: number) => show(tabs[indexOf(focusedTab) + step]?.name));
  const selectIndex = useEvent((index: number) => select(tabs[index]?.name ?? focusedTab));
  const swipe = Gesture.Pan()
    .enabled(target !== 'web' && tabs.length > 1)
    .activeOffsetX([-18, 18])
    .failOffsetY([-12, 12])
    .onStart(({ translationX }) => {
      from.set(Math.round(position.get()));
      scheduleOnRN(showNeighbour, translationX < 0 ? 1 : -1);
    })
    .onUpdate(({ translationX }) => {
      const to = from.get() - translationX / size.width;
      position.set(Math.min(Math.max(to, 0), tabs.length - 1));
    })
    .onEnd(({ translationX, velocityX }) => {
      const isFar = Math.abs(translationX) > size.width / 2 || Math.abs(velocityX) > 500;
      const next = isFar ? from.get() - Math.sign(translationX) : from.get();
      scheduleOnRN(selectIndex, Math.min(Math.max(next, 0), tabs.length - 1));
    });

  const headerPlace = useAnimatedStyle(() => ({
    transform: [{ translateY: -headerOffset.get() }],
  }));
  return (
    <TabsContext value={state}>
      <FocusedTabContext value={focusedTab}>
        <View
          style={[styles.tabs, props.style]}
          onLayout={({ nativeEvent: { layout } }) => {
            // A browser gives a screen that is covered by another one no size.
            if (layout.height > 0) setSize({ width: layout.width, height: layout.height });
          }}
        >
          <GestureDetector gesture={dragHeader}>
            <Animated.View style={[styles.top, headerPlace]} {...(inBrowser ? wheel : {})}>
              {header !== undefined && (
                <View
                  style={{ height: props.headerHeight }}
                  onLayout={({ nativeEvent }) => {
                    if (nativeEvent.layout.height > 0) setMeasured(nativeEvent.layout.height);
                  }}
                >
                  {header}
                </View>
              )}
              <View style={styles.bar}>
                {renderTabBar({ tabs, focusedTab, position, onPress: select })}
              </View>
            </Animated.View>
          </GestureDetector>
          <GestureDetector gesture={swipe} touchAction="pan-y">
            <View style={styles.pages}>
              {size.height > 0 &&
                tabs.map((tab, index) => (
                  <Page
                    key={tab.name}
                    name={tab.name}
                    label={tab.label}
                    index={index}
                    position={position}
                    width={size.width}
                    isFocused={tab.name === focusedTab}
                  >
                    {shown.includes(tab.name) ? tab.content : null}
                  </Page>
                ))}
            </View>
          </GestureDetector>
          <View style={styles.above}>{props.children}</View>
        </View>
      </FocusedTabContext>
    </TabsContext>
  );
}

interface PageProps {
  name: string;
  label: string;
  index: number;
  position: SharedValue<number>;
  width: number;
  isFocused: boolean;
  children: ReactNode;
}

function Page({ name, label, index, position, width, isFocused, children }: PageProps) {
  const place = useAnimatedStyle(() => {
    const away = index - position.get();
    // Out of view it must be out of the keyboard's reach too, without losing its scroll offset.
    const visibility = Math.abs(away) < 1 ? 'inherit' : 'hidden';
    return { transform: [{ translateX: away * width }], ...(inBrowser && { visibility }) };
  });
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, place]}
      role="tabpanel"
      aria-label={label}
      aria-hidden={!isFocused}
    >
      <TabNameContext value={name}>{children}</TabNameContext>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  tabs: { flex: 1, overflow: 'hidden', backgroundColor: Colors.white },
  pages: { flex: 1 },
  top: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  above: { ...StyleSheet.absoluteFill, zIndex: 2, pointerEvents: 'box-none' },
  bar: { height: TAB_BAR_HEIGHT },
});
