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
 * The first frame of a video with a play symbol. A video that fails to load shows only the symbol. This
 * is not part of `VideoWithPreloader`, so that lists need not load the code of a player's controls.
 */
export function VideoPoster({ uri, style }: Props) {
  const [loaded, setLoaded] = useState<string>();
  const [broken, setBroken] = useState<string>();
  return (
    <View style={[styles.poster, style]}>
      {broken !== uri && (
        <Video
          key={uri}
          uri={uri}
          muted
          onLoad={() => setLoaded(uri)}
          onError={() => setBroken(uri)}
        />
      )}
      {loaded === uri || broken === uri ? (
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
