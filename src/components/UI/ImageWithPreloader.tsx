import type { ImageContentFit } from 'expo-image';
import { memo, useState } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/theme/theme';
import { DelayedSpinner } from './DelayedSpinner';
import { type ImageSource, uriOf } from './imageSource';
import { PlainImage } from './PlainImage';

interface Props {
  /** A new object counts as a new image. `imageAt` returns the same object for the same URL. */
  source: ImageSource;
  /** The image that is shown if `source` fails to load. */
  fallbackSource?: ImageSource;
  /** The image that is shown if `fallbackSource` fails as well. */
  emptyImgSource?: ImageSource;
  imageStyle?: StyleProp<ImageStyle>;
  wrapperStyle?: StyleProp<ViewStyle>;
  resizeMode?: ImageContentFit;
  /** With false the space is grey while the image loads. Lists use that, since many spinners would distract. */
  hasSpinner?: boolean;
  testID?: string;
  /** Called for every image that fails to load. */
  onError?(): void;
}

/** An image with a spinner while it loads, and with replacements if it fails. */
export const ImageWithPreloader = memo(function ImageWithPreloader({
  source,
  fallbackSource,
  emptyImgSource,
  imageStyle,
  wrapperStyle,
  resizeMode,
  hasSpinner = true,
  testID,
  onError,
}: Props) {
  const [previousSource, setPreviousSource] = useState(source);
  const [shown, setShown] = useState(source);
  const [settledUri, setSettledUri] = useState<string>();
  if (previousSource !== source) {
    setPreviousSource(source);
    setShown(source);
  }

  const fail = () => {
    onError?.();
    if (shown === source) setShown(fallbackSource ?? shown);
    else if (shown === fallbackSource) setShown(emptyImgSource ?? shown);
  };

  const isLoading = settledUri !== uriOf(shown);
  return (
    <View style={[styles.wrapper, wrapperStyle]}>
      {hasSpinner && isLoading && <DelayedSpinner color={Colors.nickel} style={styles.spinner} />}
      <PlainImage
        source={shown}
        style={[imageStyle, !hasSpinner && isLoading && styles.placeholder]}
        contentFit={resizeMode}
        // A recycled row must not show the image of another row while its own loads. The end of the
        // URI is compared, because images in base64 have the same beginning.
        recyclingKey={uriOf(source).slice(-200)}
        testID={testID}
        onError={fail}
        onLoadEnd={() => setSettledUri(uriOf(shown))}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  wrapper: { position: 'relative' },
  placeholder: { backgroundColor: Colors.whiteSmoke },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
