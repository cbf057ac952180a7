import { StyleSheet, View } from 'react-native';
import { uriOf } from './imageSource';
import type { PlainImageProps } from './PlainImage';

/**
 * In a browser expo-image renders four times for each image, and measures the page each time. That takes a
 * third of the time in which a list renders a row, so this uses an `img` element instead.
 */
export function PlainImage(props: PlainImageProps) {
  const { source, style, contentFit = 'cover', recyclingKey, testID, onError, onLoadEnd } = props;
  return (
    <View style={[styles.frame, style]} testID={testID}>
      <img
        key={recyclingKey}
        loading="lazy"
        src={uriOf(source) || undefined}
        alt=""
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit: contentFit }}
        onLoad={onLoadEnd}
        onError={() => {
          onError();
          onLoadEnd();
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
