import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PlaybackIcon } from '@/components/Icons/PlaybackIcon';
import { Colors } from '@/theme/theme';
import { DelayedSpinner } from '../DelayedSpinner';
import { Video } from './Video';

interface Props {
  uri: string;
  /** The size and the corners. */
  style: StyleProp<ViewStyle>;
}

/**
 * The first frame of a video with a play symbol. If the video fails to load, only the symbol is shown.
 * `VideoWithPreloader` is a separate component, so that lists do not load the code of its controls.
 */
export function VideoPoster({ uri, style }: Props) {
  const [loadedUri, setLoadedUri] = useState<string>();
  const [brokenUri, setBrokenUri] = useState<string>();
  return (
    <View style={[styles.poster, style]}>
      {brokenUri !== uri && (
        <Video
          key={uri}
          uri={uri}
          muted
          onLoad={() => setLoadedUri(uri)}
          onError={() => setBrokenUri(uri)}
        />
      )}
      {loadedUri === uri || brokenUri === uri ? (
        <View style={styles.mark} testID="VideoPoster-Mark">
          <PlaybackIcon size={12} />
        </View>
      ) : (
        <DelayedSpinner color={Colors.black} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  poster: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: Colors.whiteSmoke,
    pointerEvents: 'none',
  },
  mark: { padding: 7, borderRadius: 13, backgroundColor: Colors.blackWithOpacity30 },
});
