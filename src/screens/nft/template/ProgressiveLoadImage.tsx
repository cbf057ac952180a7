import { Image, type ImageLoadEventData } from 'expo-image';
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildCDNWithIPFSUrl } from '@/components/nft/media';
import { DelayedSpinner } from '@/components/UI/DelayedSpinner';
import { emptyImage, imageAt } from '@/components/UI/imageSource';
import { Colors } from '@/theme/theme';
import { useImageUri } from './useImageUri';

/** Returns the source of a copy that is only 15 pixels wide, so that it loads at once. */
export const previewOf = (hash: string) => imageAt(buildCDNWithIPFSUrl(hash, 15));

export interface ProgressiveLoadImageHandle {
  /** Returns the width divided by the height, or 1 until the image has been measured. */
  getCalculatedRatio(): number;
}

interface Props {
  ref?: Ref<ProgressiveLoadImageHandle>;
  /** The IPFS hash of the image. */
  image: string;
  /**
   * Receives the ratio when it has been measured: first of the preview, then of the sharp image.
   */
  onRatio: (ratio: number) => void;
}

/** Fills its parent with a blurred preview of the image, over which the sharp image fades in. */
export function ProgressiveLoadImage({ ref, image, onRatio }: Props) {
  const { uri, onError } = useImageUri(image);
  const [loaded, setLoaded] = useState<'preview' | 'sharp'>();
  const [isFadedIn, setFadedIn] = useState(false);
  const ratio = useRef(1);
  useImperativeHandle(ref, () => ({ getCalculatedRatio: () => ratio.current }), []);

  const onLoaded =
    (step: 'preview' | 'sharp') =>
    ({ source: { width, height } }: ImageLoadEventData) => {
      if (loaded === 'sharp') return;
      setLoaded(step);
      if (width > 0 && height > 0) {
        ratio.current = width / height;
        onRatio(ratio.current);
      }
      // After the fade the preview is removed. Otherwise it would show through the transparent
      // parts of the sharp image.
      if (step === 'sharp') setTimeout(() => setFadedIn(true), FADE_MS);
    };

  if (!uri) return <Image source={emptyImage} style={styles.fill} testID="NFTImage-Missing" />;
  return (
    <View style={styles.fill}>
      {!loaded && <DelayedSpinner color={Colors.black} style={styles.spinner} />}
      {!isFadedIn && (
        <Image
          source={previewOf(image)}
          blurRadius={2}
          priority="high"
          onLoad={onLoaded('preview')}
          accessibilityLabel=""
          style={styles.fill}
        />
      )}
      <Image
        source={imageAt(uri)}
        contentFit="contain"
        priority="high"
        cachePolicy="memory-disk"
        transition={FADE_MS}
        onLoad={onLoaded('sharp')}
        onError={onError}
        accessibilityLabel=""
        style={styles.fill}
        testID="NFTImage"
      />
    </View>
  );
}

const FADE_MS = 200;

const styles = StyleSheet.create({
  fill: StyleSheet.absoluteFill,
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
