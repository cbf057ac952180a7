import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { buildIPFSUrl } from '@/components/nft/media';
import type { Frame } from '@/components/UI/frame';
import { VideoWithPreloader } from '@/components/UI/video/VideoWithPreloader';
import { useEvent } from '@/hooks/useEvent';
import { useStatusBar } from '@/hooks/useStatusBar';
import { creatorText } from '@/lib/creatorText';
import {
  BOTTOM_INSET,
  HEADER_MIN_HEIGHT,
  TEMPLATE_DETAILS_HEADER_HEIGHT,
  TEMPLATE_DETAILS_IMAGE_BOTTOM_MARGIN,
  TEMPLATE_DETAILS_IMAGE_HEIGHT,
  TEMPLATE_DETAILS_TOP_PADDING,
} from '@/platform/layout/constants';
import { inBrowser, target } from '@/platform/target';
import { toast } from '@/services/feedback/toast';
import { useDispatch, useSelector } from '@/store/hooks';
import { loadCollectionItems } from '@/store/nft/collectionDetails';
import { loadTemplateAssetsAndSetActive } from '@/store/nft/templateAssets';
import { nftActiveCollectionNameSelector, nftActiveTemplateSelector } from '@/store/selectors/nft';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NFTTemplateScreenProps } from '@/types/routes';
import { DetailsSheet } from './DetailsSheet';
import { PinnedHeader } from './PinnedHeader';
import { NoMedia, TemplateImage } from './TemplateImage';
import { EFileType } from './useDownloadFile';
import { useScreenFrame } from './useScreenFrame';
import { useSheetPosition } from './useSheetPosition';

const RESTING_HEIGHT = TEMPLATE_DETAILS_HEADER_HEIGHT + BOTTOM_INSET;

/**
 * Returns the frame in which the media is shown, between the pinned bar and the resting sheet. On a
 * small phone its height is reduced.
 */
function mediaFrame(screen: Frame): Frame {
  const freeHeight =
    screen.height - RESTING_HEIGHT - TEMPLATE_DETAILS_TOP_PADDING - MetricsSizes.medium;
  const usualHeight = TEMPLATE_DETAILS_IMAGE_HEIGHT - TEMPLATE_DETAILS_IMAGE_BOTTOM_MARGIN;
  const height = Math.max(Math.min(freeHeight, usualHeight), MetricsSizes.extraHuge);
  return {
    left: MetricsSizes.large,
    top: TEMPLATE_DETAILS_TOP_PADDING + Math.max(freeHeight - height, 0) / 2,
    width: screen.width - 2 * MetricsSizes.large,
    height,
  };
}

/**
 * The page of the active template: its media, and a sheet with the details of one of the account's
 * assets.
 */
export function NFTTemplate({ navigation }: NFTTemplateScreenProps<'NFTTemplateMain'>) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const collectionName = useSelector(nftActiveCollectionNameSelector);
  const { template_id: templateId, immutable_data } = useSelector(nftActiveTemplateSelector);
  const { name = '', image, video } = immutable_data ?? {};
  const leaveIfNothingIsHeld = useEvent((hasAssets: boolean) => {
    if (hasAssets || !collectionName || !navigation.isFocused()) return;
    toast.error(translate('titles.noItemsFound'));
    navigation.goBack();
    // With `true`, it first reloads the list of templates that the account holds.
    dispatch(loadCollectionItems(collectionName, true));
  });
  useEffect(() => {
    if (collectionName && templateId) {
      dispatch(loadTemplateAssetsAndSetActive(collectionName, templateId)).then(
        leaveIfNothingIsHeld,
      );
    }
  }, [dispatch, collectionName, templateId, leaveIfNothingIsHeld]);

  const isFocused = useIsFocused();
  const { screen, onLayout } = useScreenFrame();
  const [isFullScreen, setFullScreen] = useState(false);
  const sheet = useSheetPosition(screen.height - HEADER_MIN_HEIGHT, RESTING_HEIGHT);
  useStatusBar(sheet.isOpen || isFullScreen ? 'light-content' : 'dark-content');
  const { openProgress } = sheet;
  const dimmed = useAnimatedStyle(() => ({ opacity: openProgress.get() }));

  const frame = mediaFrame(screen);
  const media = image || video;
  return (
    <View style={styles.screen} onLayout={onLayout} {...inertIf(!isFocused)} testID="NFTTemplate">
      <View style={StyleSheet.absoluteFill} {...inertIf(sheet.isOpen)}>
        {image ? <TemplateImage key={image} image={image} frame={frame} /> : null}
        {!image && video ? (
          <VideoWithPreloader
            key={video}
            uri={buildIPFSUrl(video)}
            inlineFrame={frame}
            fullScreenFrame={screen}
            borderRadius={20}
            withRatio
            withDefaultControls={target === 'web'}
            isHidden={!isFocused}
            onFullScreenPress={setFullScreen}
          />
        ) : null}
        {!media && <NoMedia frame={frame} />}
      </View>
      <Animated.View style={[styles.dimmer, dimmed]} />
      {!isFullScreen && (
        <PinnedHeader
          sheet={sheet}
          title={creatorText(name)}
          displayedFile={{
            name,
            url: media && buildIPFSUrl(media),
            type: image ? EFileType.photo : EFileType.video,
          }}
        />
      )}
      <DetailsSheet sheet={sheet} isHidden={isFullScreen} />
    </View>
  );
}

/** Keeps the keyboard's focus and screen readers out of covered content. */
const inertIf = (isCovered: boolean) =>
  inBrowser ? { inert: isCovered } : { 'aria-hidden': isCovered };

/**
 * With `hidden`, a browser would scroll the screen to show a focused element in the lower part of
 * the sheet.
 */
const overflow = (inBrowser ? 'clip' : 'hidden') as ViewStyle['overflow'];

const styles = StyleSheet.create({
  screen: { flex: 1, overflow, backgroundColor: Colors.whiteSmoke },
  dimmer: { ...StyleSheet.absoluteFill, backgroundColor: Colors.black, pointerEvents: 'none' },
});
