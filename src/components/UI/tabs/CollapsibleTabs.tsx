import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  cancelAnimation,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useEvent } from '@/hooks/useEvent';
import { inBrowser } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { CustomTabBar, type TabBarProps } from './CustomTabBar';
import { FocusedTabContext, TabNameContext, TabsContext, type TabsState } from './tabsContext';
import { useHeaderDrag } from './useHeaderDrag';
import { useTabSwipe } from './useTabSwipe';

export interface Tab {
  name: string;
  /** The translated label. */
  label: string;
  /** The content, which is mounted when the tab is first shown, and stays mounted. */
  content: ReactNode;
}

interface Props {
  tabs: readonly Tab[];
  initialTabName?: string;
  onTabChange?: (name: string) => void;
  header?: ReactNode;
  /** The height of the header. By default it is measured. */
  headerHeight?: number;
  /** The height that is used until the header has been measured. */
  estimatedHeaderHeight?: number;
  /** The height of the collapsed header. */
  minHeaderHeight?: number;
  /**
   * A released header collapses if it has moved up by at least this share of its way, and opens otherwise.
   * By default it stays where it is.
   */
  snapThreshold?: number;
  /** For tabs in a sheet: the vertical drags that move the sheet. With "all" the tabs do not scroll. */
  sheetDrags?: TabsState['sheetDrags'];
  renderTabBar?: (props: TabBarProps) => ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Elements that lie over the header and the tabs. With `useHeaderOffset` they can follow the header. */
  children?: ReactNode;
}

const BAR_HEIGHT = 48;
const tabChange = { duration: 240 };
const defaultTabBar = (bar: TabBarProps) => <CustomTabBar {...bar} />;

/**
 * Tabs below a header that collapses as their content scrolls. The content must scroll in a
 * `TabScrollView` or `TabFlashList`. A single tab has no tab bar.
 */
export function CollapsibleTabs({ tabs, header, minHeaderHeight = 0, ...props }: Props) {
  const { snapThreshold, sheetDrags, onTabChange, renderTabBar = defaultTabBar } = props;
  const indexOf = (name: string) => tabs.findIndex((tab) => tab.name === name);

  const initialTab = props.initialTabName ?? tabs[0]?.name ?? '';
  const [chosenTab, setChosenTab] = useState(initialTab);
  const focusedTab = indexOf(chosenTab) < 0 ? (tabs[0]?.name ?? '') : chosenTab;
  const [mountedTabs, setMountedTabs] = useState<readonly string[]>([initialTab]);
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [measuredHeight, setMeasuredHeight] = useState(props.estimatedHeaderHeight ?? 0);
  const headerHeight = header ? (props.headerHeight ?? measuredHeight) : 0;
  const maxHeaderOffset = Math.max(0, headerHeight - minHeaderHeight);
  const hasTabBar = tabs.length > 1;
  const topHeight = headerHeight + (hasTabBar ? BAR_HEIGHT : 0);

  const headerOffset = useSharedValue(0);
  const scrollOffsets = useSharedValue<Record<string, number>>({});
  const focusedName = useSharedValue(initialTab);
  const targetOffset = useSharedValue(-1);
  const scrollRequest = useSharedValue({ tab: '', to: 0, order: 0 });
  const isTouched = useSharedValue(false);
  /** The index of the visible tab, with a fraction during the change from one to the next. */
  const position = useSharedValue(indexOf(initialTab));
  const state = useMemo<TabsState>(
    () => ({
      headerOffset,
      scrollOffsets,
      focusedName,
      targetOffset,
      scrollRequest,
      isTouched,
      snapThreshold,
      sheetDrags,
      maxHeaderOffset,
      topHeight,
      height: size.height,
    }),
    [
      headerOffset,
      scrollOffsets,
      focusedName,
      targetOffset,
      scrollRequest,
      isTouched,
      snapThreshold,
      sheetDrags,
      maxHeaderOffset,
      topHeight,
      size.height,
    ],
  );

  const mountTab = (name: string | undefined) => {
    if (name !== undefined && !mountedTabs.includes(name)) setMountedTabs([...mountedTabs, name]);
  };
  const focusedIndex = indexOf(focusedTab);
  useEffect(() => {
    focusedName.set(focusedTab);
    position.set(withTiming(focusedIndex, tabChange));
  }, [focusedName, position, focusedTab, focusedIndex]);
  const select = useEvent((name: string) => {
    // A swipe that was too short returns to the same tab.
    if (name === focusedTab) return position.set(withTiming(indexOf(name), tabChange));
    cancelAnimation(targetOffset);
    // If the content is scrolled beyond the header, it keeps its offset and the header collapses.
    // Otherwise the content is scrolled to match the header.
    const offset = scrollOffsets.get()[name] ?? 0;
    if (offset > maxHeaderOffset) {
      headerOffset.set(withTiming(maxHeaderOffset, { duration: 200 }));
    } else {
      scrollRequest.set({
        tab: name,
        to: headerOffset.get(),
        order: scrollRequest.get().order + 1,
      });
    }
    focusedName.set(name);
    mountTab(name);
    setChosenTab(name);
    onTabChange?.(name);
  });

  const drag = useHeaderDrag(state);
  const swipe = useTabSwipe({
    tabCount: tabs.length,
    width: size.width,
    position,
    onStart: useEvent((index: number) => mountTab(tabs[index]?.name)),
    onEnd: useEvent((index: number) => select(tabs[index]?.name ?? focusedTab)),
  });

  const headerMovement = useAnimatedStyle(() => ({
    transform: [{ translateY: -headerOffset.get() }],
  }));
  // public/index.html uses this height to scroll a focused row to below the collapsed header.
  const coveredHeight: object = { '--covered': `${topHeight - maxHeaderOffset}px` };
  return (
    <TabsContext value={state}>
      <FocusedTabContext value={focusedTab}>
        <View
          style={[styles.tabs, props.style]}
          onLayout={({ nativeEvent: { layout } }) => {
            // In a browser the size is 0 while another screen covers this one.
            if (layout.height > 0) setSize({ width: layout.width, height: layout.height });
          }}
        >
          {/* These elements come first, so that the Tab key reaches their back button first. */}
          <View style={styles.overlay}>{props.children}</View>
          <GestureDetector gesture={drag.gesture}>
            <Animated.View ref={drag.view} style={[styles.top, headerMovement]} {...drag.wheel}>
              {header !== undefined && (
                <View
                  style={{ height: props.headerHeight }}
                  onLayout={({ nativeEvent }) => {
                    if (nativeEvent.layout.height > 0) setMeasuredHeight(nativeEvent.layout.height);
                  }}
                >
                  {header}
                </View>
              )}
              {hasTabBar && (
                <View style={styles.bar}>
                  {renderTabBar({ tabs, focusedTab, position, onPress: select })}
                </View>
              )}
            </Animated.View>
          </GestureDetector>
          <GestureDetector gesture={swipe.gesture} touchAction="pan-y">
            <View ref={swipe.view} style={[styles.pages, inBrowser && coveredHeight]}>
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
                    {tab.name === focusedTab || mountedTabs.includes(tab.name) ? tab.content : null}
                  </Page>
                ))}
            </View>
          </GestureDetector>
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
  const movement = useAnimatedStyle(() => {
    const distance = index - position.get();
    // The keyboard must not reach a hidden tab. The tab stays mounted, so that it keeps its scroll offset.
    const visibility = Math.abs(distance) < 1 ? 'inherit' : 'hidden';
    return { transform: [{ translateX: distance * width }], ...(inBrowser && { visibility }) };
  });
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, movement]}
      role="tabpanel"
      aria-label={label}
      aria-hidden={!inBrowser && !isFocused}
    >
      <TabNameContext value={name}>{children}</TabNameContext>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  tabs: { flex: 1, overflow: 'hidden', backgroundColor: Colors.white },
  pages: { flex: 1 },
  top: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  overlay: { ...StyleSheet.absoluteFill, zIndex: 2, pointerEvents: 'box-none' },
  bar: { height: BAR_HEIGHT },
});
