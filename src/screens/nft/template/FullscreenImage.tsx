import { useIsFocused } from '@react-navigation/native';
import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { fitInto, frameBetween } from '@/components/UI/frame';
import { imageAt } from '@/components/UI/imageSource';
import { useDismissKey } from '@/components/UI/overlay/useDismissKey';
import { fadedStyle } from '@/components/UI/tabs/fadedStyle';
import { useEvent } from '@/hooks/useEvent';
import { useStatusBar } from '@/hooks/useStatusBar';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { isAspectRatioAvailable } from '@/platform/layout/isAspectRatioAvailable';
import { target } from '@/platform/target';
import { useSelector } from '@/store/hooks';
import { nftActiveTemplateSelector } from '@/store/selectors/nft';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NFTTemplateScreenProps } from '@/types/routes';
import { BarButton, PinnedBar } from '../PinnedBar';
import { DownloadButton } from './DownloadButton';
import { IMAGE_RADIUS } from './TemplateImage';
import { EFileType } from './useDownloadFile';
import { useImageUri } from './useImageUri';
import { useScreenFrame } from './useScreenFrame';

const growth = { duration: 280, easing: Easing.bezier(0.2, 0.8, 0.2, 1) };
const fade = { duration: 200, easing: Easing.linear };
const canUseAspectRatio = isAspectRatioAvailable();
const FULL_SCREEN_RADIUS = target === 'ios' ? 20 : 0;

/**
 * Shows the active template's image on a black screen. The image grows from its place on the
 * template's page and shrinks back to it. A tap hides or shows the header.
 */
export function FullscreenImage({
  route,
  navigation,
}: NFTTemplateScreenProps<'NFTFullscreenImage'>) {
  useStatusBar('light-content');
  const { aspectRatio, origin } = route.params;
  const translate = useTranslation();
  const hash = useSelector(nftActiveTemplateSelector).immutable_data?.image;
  const { uri, onError } = useImageUri(hash);
  const { screen, onLayout } = useScreenFrame();
  const [isHeaderOpen, setHeaderOpen] = useState(true);

  const openProgress = useSharedValue(0);
  useEffect(() => openProgress.set(withTiming(1, growth)), [openProgress]);
  const goBack = useEvent(() => navigation.isFocused() && navigation.goBack());
  function leave() {
    openProgress.set(
      withTiming(0, growth, (hasFinished) => {
        if (hasFinished) scheduleOnRN(goBack);
      }),
    );
    return true;
  }
  useDismissKey(useIsFocused(), leave);

  const headerOpacity = useDerivedValue(() => withTiming(isHeaderOpen ? 1 : 0, fade));
  // A tap during the animation is ignored.
  function toggleHeader() {
    if (headerOpacity.get() === (isHeaderOpen ? 1 : 0)) setHeaderOpen(!isHeaderOpen);
  }

  const fullFrame = fitInto(screen, aspectRatio);
  const backdrop = useAnimatedStyle(() => ({ opacity: openProgress.get() }));
  const header = useAnimatedStyle(() => fadedStyle(headerOpacity.get() * openProgress.get()));
  const position = useAnimatedStyle(() => {
    const { left, top, width, height } = frameBetween(origin, fullFrame, openProgress.get());
    return {
      left,
      top,
      width,
      ...(canUseAspectRatio ? { aspectRatio } : { height }),
      borderRadius: IMAGE_RADIUS + (FULL_SCREEN_RADIUS - IMAGE_RADIUS) * openProgress.get(),
    };
  });

  return (
    <View style={styles.screen} onLayout={onLayout} testID="NFTFullscreenImage">
      <Animated.View style={[styles.backdrop, backdrop]} />
      <Animated.View style={[styles.image, position]}>
        {uri && (
          <Image
            source={imageAt(uri)}
            contentFit="contain"
            cachePolicy="memory-disk"
            onError={onError}
            accessibilityLabel=""
            style={StyleSheet.absoluteFill}
          />
        )}
      </Animated.View>
      <Pressable
        onPress={toggleHeader}
        role="button"
        aria-label={translate('media.controls')}
        aria-expanded={isHeaderOpen}
        style={styles.belowHeader}
      />
      <Animated.View style={[styles.header, header]}>
        <PinnedBar>
          <BarButton
            icon={<SmallArrowLeftIcon color={Colors.white} />}
            onPress={leave}
            accessibilityLabel={translate('screenReader.back')}
            testID="Header-BackButton"
          />
          <DownloadButton
            file={{ url: uri, type: EFileType.photo, name: hash ?? '' }}
            color={Colors.white}
          />
        </PinnedBar>
      </Animated.View>
      {target === 'ios' && <StatusBar animated hidden={!isHeaderOpen} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Colors.black },
  image: { position: 'absolute', overflow: 'hidden' },
  belowHeader: { ...StyleSheet.absoluteFill, top: HEADER_MIN_HEIGHT, cursor: 'auto' },
  header: { height: HEADER_MIN_HEIGHT, backgroundColor: Colors.blackWithOpacity75 },
});
