/*
 * Draws the image of a template inside a given frame, or a placeholder if there is no media. The
 * image begins in a square box, and the ratio that it reports then gives the box its final shape.
 * A press sends the same box along as the origin of the full screen, together with the ratio.
 */
import { useNavigation } from '@react-navigation/native';
import { Image } from 'expo-image';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { type Frame, fitInto } from '@/components/UI/frame';
import { emptyImage } from '@/components/UI/imageSource';
import { PressArea } from '@/components/UI/PressArea';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NFTTemplateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import {
  ProgressiveLoadImage,
  type ProgressiveLoadImageHandle,
  previewOf,
} from './ProgressiveLoadImage';

export const IMAGE_RADIUS = 24;
const EMPTY_SIZE = 200;

/**
 * Shows the image as large as the frame allows, with a glow in its own colours. A press opens it in
 * full screen.
 */
export function TemplateImage({ image, frame }: { image: string; frame: Frame }) {
  const translate = useTranslation();
  const navigation = useNavigation<NFTTemplateScreenProps<'NFTTemplateMain'>['navigation']>();
  const loadedImage = useRef<ProgressiveLoadImageHandle>(null);
  // A ratio of 1 keeps the box square until `onRatio` reports the real one.
  const [ratio, setRatio] = useState(1);
  const imageFrame = fitInto(frame, ratio);

  function openFullscreen() {
    // If the handle is not attached or has no ratio yet, the ratio of the current layout is used.
    const aspectRatio = loadedImage.current?.getCalculatedRatio() ?? ratio;
    navigation.navigate(EScreens.NFTFullscreenImage, { aspectRatio, origin: imageFrame });
  }
  return (
    <>
      <Image source={previewOf(image)} blurRadius={40} accessibilityLabel="" style={styles.glow} />
      <PressArea
        onPress={openFullscreen}
        dimsOnPress={false}
        aria-label={translate('media.fullScreen')}
        style={[styles.frame, styles.shadow, imageFrame]}
      >
        <ProgressiveLoadImage ref={loadedImage} image={image} onRatio={setRatio} />
      </PressArea>
    </>
  );
}

export function NoMedia({ frame }: { frame: Frame }) {
  // Centres a box of at most 200 points in height. With a top of 100 and a height of 500, the box
  // starts at 100 + 300 / 2 = 250. In a frame lower than 200 points the difference is negative, so
  // `Math.max` makes it 0 and the box keeps the top of the frame.
  const top = frame.top + Math.max(0, frame.height - EMPTY_SIZE) / 2;
  const place = fitInto({ ...frame, top, height: Math.min(frame.height, EMPTY_SIZE) }, 1);
  return <Image source={emptyImage} style={[styles.frame, place]} testID="NFTImage-Missing" />;
}

const styles = StyleSheet.create({
  glow: { position: 'absolute', top: -80, left: -80, right: -80, bottom: '20%', opacity: 0.4 },
  frame: { position: 'absolute', overflow: 'hidden', borderRadius: IMAGE_RADIUS },
  shadow: { backgroundColor: Colors.whiteSmoke, boxShadow: '0 12px 32px rgba(0, 0, 0, 0.22)' },
});
