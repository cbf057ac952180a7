import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { createContext, type ReactNode, type Ref, useContext, useMemo } from 'react';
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
import { usePull } from '@/hooks/usePull';
import { THRESHOLD, W_HEIGHT } from '@/platform/layout/constants';
import { Colors } from '@/theme/theme';
import { ModalLayer, type ModalProps, type Panel } from './ModalLayer';

interface SheetProps extends ModalProps {
  /** The height in points. By default the sheet is as high as its content. */
  height?: number;
  /** The space that stays free above a sheet, however high its content is. */
  topOffset?: number;
  /** The header and the footer do not scroll with the content. */
  header?: ReactNode;
  footer?: ReactNode;
  hasHandle?: boolean;
  /** Set this if the content contains a `SheetList`, which scrolls by itself. */
  hasList?: boolean;
  isDark?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A panel that slides up from the bottom and can be dragged down to close it. */
export function Sheet(props: SheetProps) {
  return (
    <ModalLayer {...props} position="bottom">
      {(panel) => <SheetPanel panel={panel} {...props} />}
    </ModalLayer>
  );
}

interface Scrolling {
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  scrollEventThrottle: number;
  bounces: boolean;
}
const ScrollingContext = createContext<Scrolling | undefined>(undefined);

/** A long list in a sheet of fixed height. Pulling it down at its top drags the sheet. */
export function SheetList<Item>(props: FlashListProps<Item> & { ref?: Ref<FlashListRef<Item>> }) {
  return <FlashList {...props} {...useContext(ScrollingContext)} />;
}

function SheetPanel({
  panel: { shown, height, release, canDrag, attributes },
  topOffset = W_HEIGHT * 0.25,
  ...sheet
}: SheetProps & { panel: Panel }) {
  const scrolled = useSharedValue(0);
  const body = useSharedValue({ top: 0, bottom: 0 });
  const pan = usePull({
    view: attributes.ref,
    isEnabled: canDrag,
    canStart: (y) => {
      'worklet';
      return scrolled.get() <= 0 || y < body.get().top || y > body.get().bottom;
    },
    onPull: (distance) => {
      'worklet';
      shown.set(1 - Math.min(1, distance / height.get()));
    },
    onRelease: (distance) => {
      'worklet';
      scheduleOnRN(release, distance > THRESHOLD);
    },
  });

  const place = useAnimatedStyle(() => ({
    opacity: height.get() > 0 ? 1 : 0,
    transform: [{ translateY: (1 - shown.get()) * height.get() }],
  }));
  const scrolling = useMemo<Scrolling>(
    () => ({
      onScroll: ({ nativeEvent }) => scrolled.set(nativeEvent.contentOffset.y),
      scrollEventThrottle: 16,
      bounces: false,
    }),
    [scrolled],
  );

  return (
    <View style={[styles.room, { paddingTop: sheet.height ? 0 : topOffset }]}>
      <GestureDetector gesture={pan}>
        <Animated.View
          {...attributes}
          style={[
            styles.sheet,
            sheet.isDark && styles.dark,
            { height: sheet.height },
            sheet.style,
            place,
          ]}
        >
          {sheet.hasHandle && <View style={styles.handle} />}
          {sheet.header}
          <View
            style={[styles.body, sheet.height !== undefined && styles.filling]}
            onLayout={({ nativeEvent: { layout } }) =>
              body.set({ top: layout.y, bottom: layout.y + layout.height })
            }
          >
            <ScrollingContext value={scrolling}>
              {sheet.hasList ? (
                sheet.children
              ) : (
                <ScrollView {...scrolling} keyboardShouldPersistTaps="handled">
                  {sheet.children}
                </ScrollView>
              )}
            </ScrollingContext>
          </View>
          {sheet.footer}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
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
