import { useNavigation } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { safelyGoBack } from '@/services/navigation';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { BarButton, barStyles, PinnedBar } from '../PinnedBar';
import { type DisplayedFile, DownloadButton } from './DownloadButton';
import type { SheetPosition } from './useSheetPosition';

interface Props {
  sheet: SheetPosition;
  title: string;
  displayedFile: DisplayedFile;
}

/**
 * The bar that stays at the top. It is transparent over the media and shows the title above the
 * open sheet, where the screen is black.
 */
export function PinnedHeader({ sheet: { isOpen, openProgress }, title, displayedFile }: Props) {
  const navigation = useNavigation();
  const translate = useTranslation();
  const fading = useAnimatedStyle(() => ({
    opacity: interpolate(openProgress.get(), [0.8, 1], [0, 1], 'clamp'),
  }));
  const color = isOpen ? Colors.white : Colors.black;
  return (
    <PinnedBar>
      <BarButton
        icon={<SmallArrowLeftIcon color={color} />}
        onPress={safelyGoBack(navigation)}
        accessibilityLabel={translate('screenReader.back')}
        testID="Header-BackButton"
      />
      <Animated.Text aria-hidden numberOfLines={1} style={[barStyles.title, styles.title, fading]}>
        {title}
      </Animated.Text>
      <DownloadButton file={displayedFile} color={color} />
    </PinnedBar>
  );
}

const styles = StyleSheet.create({ title: { color: Colors.white } });
