import { StyleSheet, View } from 'react-native';
import { uriOf } from './imageSource';
import type { PlainImageProps } from './PlainImage';

/** Strangers can give the user an NFT whose image would freeze the page with its pixels. */
const MAX_PIXELS = 4096 * 4096;

/**
 * In a browser expo-image renders four times for each image, and measures the page each time. That takes a
 * third of the time in which a list renders a row, so this uses an `img` element instead.
 */
export function PlainImage(props: PlainImageProps) {
  const { source, style, contentFit = 'cover', recyclingKey, testID, onError, onLoadEnd } = props;
  const fail = () => {
    onError();
    onLoadEnd();
  };
  return (
    <View style={[styles.frame, style]} testID={testID}>
      <img
        key={recyclingKey}
        loading="lazy"
        src={uriOf(source) || undefined}
        alt=""
        style={{
          position: 'absolute',
          width: '100%',
          height: '100%',
          objectFit: contentFit,
          visibility: 'hidden',
        }}
        onLoad={({ currentTarget: image }) => {
          if (image.naturalWidth * image.naturalHeight > MAX_PIXELS) return fail();
          // The browser decodes the pixels only now.
          image.style.visibility = 'visible';
          onLoadEnd();
        }}
        onError={fail}
      />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
