import type { ImageContentFit } from 'expo-image';
import { memo, useState } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Colors } from '@/theme/theme';
import { type ImageSource, uriOf } from './imageSource';
import { LateSpinner } from './LateSpinner';
import { PlainImage } from './PlainImage';

interface Props {
  /** Compared by identity: a new record is a new picture. `imageAt` keeps them. */
  source: ImageSource;
  /** Shown when `source` fails to load. */
  fallbackSource?: ImageSource;
  /** Shown when `fallbackSource` fails, too. */
  emptyImgSource?: ImageSource;
  imageStyle?: StyleProp<ImageStyle>;
  wrapperStyle?: StyleProp<ViewStyle>;
  resizeMode?: ImageContentFit;
  /** Without one the place is grey: many small pictures that load would make a list restless. */
  hasSpinner?: boolean;
  testID?: string;
  /** Called for every picture that fails. */
  onError?(): void;
}

/** A picture with a spinner while it loads, and others in its place when it fails. */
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
  const [first, setFirst] = useState(source);
  const [shown, setShown] = useState(source);
  const [settled, setSettled] = useState<string>();
  if (first !== source) {
    setFirst(source);
    setShown(source);
  }

  const fail = () => {
    onError?.();
    if (shown === source) setShown(fallbackSource ?? shown);
    else if (shown === fallbackSource) setShown(emptyImgSource ?? shown);
  };

  const isLoading = settled !== uriOf(shown);
  return (
    <View style={[styles.wrapper, wrapperStyle]}>
      {hasSpinner && isLoading && <LateSpinner color={Colors.nickel} style={styles.spinner} />}
      <PlainImage
        source={shown}
        style={[imageStyle, !hasSpinner && isLoading && styles.place]}
        contentFit={resizeMode}
        // A row that is used again must not show the picture of another one until its own is there.
        // The end tells them apart: pictures in base64 begin alike.
        recyclingKey={uriOf(source).slice(-200)}
        testID={testID}
        onError={fail}
        onLoadEnd={() => setSettled(uriOf(shown))}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  wrapper: { position: 'relative' },
  place: { backgroundColor: Colors.whiteSmoke },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
