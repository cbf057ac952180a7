import { useIsFocused } from '@react-navigation/native';
import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useDismissKey } from '@/components/UI/overlay/useDismissKey';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { CustomTabBar } from '@/components/UI/tabs/CustomTabBar';
import { fadedStyle } from '@/components/UI/tabs/fadedStyle';
import { useHeaderOffset } from '@/components/UI/tabs/tabsContext';
import { useScrollFocusedTab } from '@/components/UI/tabs/useScrollFocusedTab';
import { inBrowser } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SheetHandle } from '../FiltersModal';
import { AssetHistory } from './AssetHistory';
import { AssetInfo } from './AssetInfo';
import { ScrollHeader } from './ScrollHeader';
import { SelectActiveAssetModal } from './SelectActiveAssetModal';
import { useSheetDrag } from './useSheetDrag';
import type { SheetPosition } from './useSheetPosition';

interface Props {
  sheet: SheetPosition;
  /** Whether the sheet is hidden because a video fills the screen. */
  isHidden: boolean;
}

/**
 * The sheet with the details of the active asset. A finger, the mouse, its wheel or the keyboard's
 * focus open it.
 */
export function DetailsSheet({ sheet, isHidden }: Props) {
  const { isOpen, openProgress, height, travel, setOpen } = sheet;
  const translate = useTranslation();
  const picker = useRef<SheetHandle>(null);
  const [isAtStart, setAtStart] = useState(true);
  const drag = useSheetDrag(sheet, isAtStart);
  useDismissKey(useIsFocused() && isOpen, () => {
    setOpen(false);
    return true;
  });

  /** Opens the sheet if the keyboard moves the focus to a part of it that is not visible yet. */
  function openForFocus({ target, currentTarget }: { target: unknown; currentTarget: unknown }) {
    if (isOpen || !(target instanceof Element && currentTarget instanceof Element)) return;
    const focusEnd =
      target.getBoundingClientRect().bottom - currentTarget.getBoundingClientRect().top;
    const restingHeight = height - travel;
    if (focusEnd > restingHeight && target.matches(':focus-visible')) setOpen(true);
  }

  const presence = useDerivedValue(() => withTiming(isHidden ? 0 : 1, { duration: 200 }));
  const position = useAnimatedStyle(() => {
    const visibleHeight = (height - travel * (1 - openProgress.get())) * presence.get();
    return {
      // The sheet slides away without fading, so it stays opaque until it is gone.
      ...fadedStyle(Math.ceil(presence.get())),
      transform: [{ translateY: height - visibleHeight }],
    };
  });
  const tabs = useMemo(
    () => [
      { name: 'Info', label: translate('info'), content: <AssetInfo /> },
      { name: 'History', label: translate('history'), content: <AssetHistory /> },
    ],
    [translate],
  );
  // While the content is at its start, a drag down moves the open sheet. Later every drag scrolls the content.
  const dragsThatMoveOpenSheet = isAtStart ? 'down' : undefined;

  return (
    <>
      <GestureDetector gesture={drag.gesture}>
        <Animated.View
          ref={drag.view}
          style={[styles.sheet, { height }, position]}
          onFocus={inBrowser ? openForFocus : undefined}
          {...drag.wheel}
          testID="NFTTemplate-Sheet"
        >
          <CollapsibleTabs
            tabs={tabs}
            sheetDrags={isOpen ? dragsThatMoveOpenSheet : 'all'}
            style={styles.dark}
            header={
              <ScrollHeader
                isModalOpened={isOpen}
                openModal={() => setOpen(true)}
                openSelectAssetModal={() => picker.current?.open()}
              />
            }
            renderTabBar={(bar) => (
              <CustomTabBar
                {...bar}
                onPress={(name) => {
                  setOpen(true);
                  bar.onPress(name);
                }}
                colors={{ active: Colors.white, inactive: Colors.nickel }}
                wrapperStyle={styles.dark}
                tabStyle={styles.tab}
                indicatorStyle={styles.indicator}
              />
            )}
          >
            <ScrollWatch isOpen={isOpen} onAtStart={setAtStart} />
          </CollapsibleTabs>
        </Animated.View>
      </GestureDetector>
      <SelectActiveAssetModal ref={picker} />
    </>
  );
}

interface WatchProps {
  isOpen: boolean;
  onAtStart: (isAtStart: boolean) => void;
}

/**
 * Reports whether the content is scrolled to its start, and scrolls it there when the sheet closes
 * to its resting position.
 */
function ScrollWatch({ isOpen, onAtStart }: WatchProps) {
  const offset = useHeaderOffset();
  useAnimatedReaction(
    () => offset.get() < 2,
    (isAtStart, before) => {
      if (isAtStart !== before) scheduleOnRN(onAtStart, isAtStart);
    },
  );
  const { toStart } = useScrollFocusedTab();
  useEffect(() => {
    if (!isOpen) toStart();
  }, [isOpen, toStart]);
  return null;
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    overflow: 'hidden',
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
  },
  dark: { backgroundColor: Colors.aestheticBlack },
  tab: { borderBottomWidth: 1, borderColor: Colors.darkCharcoalGray },
  indicator: { height: 2, backgroundColor: Colors.white },
});
