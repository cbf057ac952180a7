import { useNavigation } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useDerivedValue, withTiming } from 'react-native-reanimated';
import { FiltersIcon } from '@/components/Icons/FiltersIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { fadedStyle } from '@/components/UI/tabs/fadedStyle';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { useHeaderInterpolation } from '@/components/UI/tabs/useHeaderInterpolation';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { safelyGoBack } from '@/services/navigation';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { BarButton, barStyles, PinnedBar } from '../PinnedBar';
import { ECollectionDetailsTabs } from './collectionTabs';
import { IMAGE_END } from './ScrollHeader';

interface Props {
  title: string;
  /** The distance from the top of the scrolling header to the end of its large title. */
  titleEnd: number;
  openFilters: () => void;
}

/**
 * The bar that stays at the top. It turns white when the collection's image has scrolled out of
 * view, and shows a small title when the large one has scrolled out of view, too.
 */
export function PinnedHeader({ title, titleEnd, openFilters }: Props) {
  const translate = useTranslation();
  const navigation = useNavigation();
  const imageHiddenAt = IMAGE_END - HEADER_MIN_HEIGHT;
  const titleHiddenAt = titleEnd - HEADER_MIN_HEIGHT;
  const backgroundOpacity = useHeaderInterpolation([imageHiddenAt, imageHiddenAt + 10], [0, 1]);
  const titleOpacity = useHeaderInterpolation([titleHiddenAt - 10, titleHiddenAt], [0, 1]);
  const canSort = useFocusedTab() !== ECollectionDetailsTabs.activity;
  const sortScale = useDerivedValue(() => withTiming(canSort ? 1 : 0, { duration: 150 }));

  const background = useAnimatedStyle(() => fadedStyle(backgroundOpacity.get()));
  const smallTitle = useAnimatedStyle(() => ({ opacity: titleOpacity.get() }));
  const sort = useAnimatedStyle(() => ({
    ...fadedStyle(sortScale.get()),
    transform: [{ scale: sortScale.get() }],
  }));
  return (
    <PinnedBar>
      <Animated.View style={[styles.background, background]} />
      <BarButton
        icon={<SmallArrowLeftIcon color={Colors.black} />}
        onPress={safelyGoBack(navigation)}
        style={styles.button}
        accessibilityLabel={translate('screenReader.back')}
        testID="Header-BackButton"
      />
      <Animated.Text aria-hidden numberOfLines={1} style={[barStyles.title, smallTitle]}>
        {title}
      </Animated.Text>
      <Animated.View style={sort}>
        <BarButton
          icon={<FiltersIcon color={Colors.black} />}
          onPress={openFilters}
          style={styles.button}
          accessibilityLabel={translate('titles.sortBy')}
        />
      </Animated.View>
    </PinnedBar>
  );
}

const styles = StyleSheet.create({
  // Once the background is visible, it blocks presses on the buttons that have scrolled behind it.
  background: { ...StyleSheet.absoluteFill, backgroundColor: Colors.white },
  button: { backgroundColor: Colors.whiteWithOpacity75 },
});
