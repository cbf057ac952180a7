import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import {
  createContext,
  type ReactNode,
  type Ref,
  useCallback,
  useContext,
  useImperativeHandle,
  useMemo,
  useRef,
} from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { IGNORED_TOUCH_MS } from '@/hooks/useIsTouchable';
import { usePull } from '@/hooks/usePull';
import { THRESHOLD, TOP_INSET, W_HEIGHT } from '@/platform/layout/constants';
import { Colors } from '@/theme/theme';
import { ModalLayer, type ModalProps, type Panel } from './ModalLayer';

/** Less than this at the end of a sheet's content is blank. */
const BLANK_END = 16;

interface SheetProps extends ModalProps {
  /** The height in points. By default the sheet is as high as its content. */
  height?: number;
  /** The minimum space above a sheet that is as high as its content. */
  topOffset?: number;
  /** The header and the footer do not scroll with the content. */
  header?: ReactNode;
  footer?: ReactNode;
  hasHandle?: boolean;
  /** Set this if the content contains a `SheetList`, which scrolls by itself. */
  withoutScrollView?: boolean;
  scroll?: Ref<SheetScroll>;
  isDark?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

export interface SheetScroll {
  /** Scrolls to the next part of the content. Returns false if the user has had time to see the end. */
  showNextPart(): boolean;
  /** Returns to the beginning, and forgets what the user has seen. */
  showStart(): void;
}

/** A panel that slides up from the bottom and can be dragged down to close it. */
export function Sheet(props: SheetProps) {
  return (
    <ModalLayer {...props} position="bottom">
      {(panel) => <SheetPanel panel={panel} {...props} />}
    </ModalLayer>
  );
}

interface ScrollProps {
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  scrollEventThrottle: number;
  bounces: boolean;
}
const ScrollPropsContext = createContext<ScrollProps | undefined>(undefined);

/** A long list in a sheet of fixed height. Pulling it down at its top drags the sheet. */
export function SheetList<Item>(props: FlashListProps<Item> & { ref?: Ref<FlashListRef<Item>> }) {
  return <FlashList {...props} {...useContext(ScrollPropsContext)} />;
}

function SheetPanel({
  panel: { openProgress, height, endDrag, canDrag, attributes },
  topOffset = W_HEIGHT * 0.25,
  ...sheet
}: SheetProps & { panel: Panel }) {
  const scrollOffset = useSharedValue(0);
  const bodyEdges = useSharedValue({ top: 0, bottom: 0 });
  const scrollView = useRef<ScrollView>(null);
  const contentHeight = useRef(0);
  const seenHeight = useRef(0);
  const isPartNew = useRef(false);
  const noteSeen = useCallback((height: number) => {
    seenHeight.current = Math.max(seenHeight.current, height);
  }, []);
  const pan = usePull({
    view: attributes.ref,
    isEnabled: canDrag,
    canStart: (y) => {
      'worklet';
      return scrollOffset.get() <= 0 || y < bodyEdges.get().top || y > bodyEdges.get().bottom;
    },
    onPull: (distance) => {
      'worklet';
      openProgress.set(1 - Math.min(1, distance / height.get()));
    },
    onRelease: (distance) => {
      'worklet';
      scheduleOnRN(endDrag, distance > THRESHOLD);
    },
  });

  const sliding = useAnimatedStyle(() => ({
    opacity: height.get() > 0 ? 1 : 0,
    transform: [{ translateY: (1 - openProgress.get()) * height.get() }],
  }));
  const scrollProps = useMemo<ScrollProps>(
    () => ({
      onScroll: ({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
        scrollOffset.set(contentOffset.y);
        noteSeen(contentOffset.y + layoutMeasurement.height);
      },
      scrollEventThrottle: 16,
      bounces: false,
    }),
    [scrollOffset, noteSeen],
  );
  useImperativeHandle(sheet.scroll, () => ({
    showStart() {
      seenHeight.current = bodyEdges.get().bottom - bodyEdges.get().top;
      scrollView.current?.scrollTo({ y: 0, animated: false });
    },
    showNextPart() {
      if (isPartNew.current) return true;
      if (contentHeight.current - seenHeight.current <= BLANK_END) return false;
      isPartNew.current = true;
      setTimeout(() => {
        isPartNew.current = false;
      }, IGNORED_TOUCH_MS);
      const { top, bottom } = bodyEdges.get();
      // A quarter of the screen stays visible, because the edge may have cut a line.
      scrollView.current?.scrollTo({ y: seenHeight.current - (bottom - top) / 4 });
      return true;
    },
  }));

  return (
    <View style={[styles.area, { paddingTop: sheet.height ? TOP_INSET : topOffset }]}>
      <GestureDetector gesture={pan}>
        <Animated.View
          {...attributes}
          style={[
            styles.sheet,
            sheet.isDark && styles.dark,
            { height: sheet.height },
            sheet.style,
            sliding,
          ]}
        >
          {sheet.hasHandle && <View style={styles.handle} />}
          {sheet.header}
          <View
            style={[styles.body, sheet.height !== undefined && styles.filling]}
            onLayout={({ nativeEvent: { layout } }) => {
              bodyEdges.set({ top: layout.y, bottom: layout.y + layout.height });
              noteSeen(layout.height);
            }}
          >
            <ScrollPropsContext value={scrollProps}>
              {sheet.withoutScrollView ? (
                sheet.children
              ) : (
                <ScrollView
                  {...scrollProps}
                  ref={scrollView}
                  onContentSizeChange={(_, newHeight) => {
                    contentHeight.current = newHeight;
                  }}
                  keyboardShouldPersistTaps="handled"
                >
                  {sheet.children}
                </ScrollView>
              )}
            </ScrollPropsContext>
          </View>
          {sheet.footer}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  sheet: {
    flexShrink: 1,
    overflow: 'hidden',
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: Colors.white,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  dark: { backgroundColor: Colors.aestheticBlack },
  handle: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginTop: 10,
    borderRadius: 2,
    backgroundColor: Colors.philippineSilver,
  },
  body: { flexShrink: 1 },
  filling: { flexGrow: 1 },
});
