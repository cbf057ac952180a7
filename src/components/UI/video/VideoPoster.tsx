import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PlaybackIcon } from '@/components/Icons/PlaybackIcon';
import { Colors } from '@/types/theme';
import { Video } from './Video';

interface Props {
  uri: string;
  /** Its size and corners. */
  style: StyleProp<ViewStyle>;
}

/** The first frame of a video, marked as one. The mark alone stands for one that does not load. */
export function VideoPoster({ uri, style }: Props) {
  const [broken, setBroken] = useState<string>();
  return (
    <View style={[styles.poster, style]}>
      {broken !== uri && <Video key={uri} uri={uri} muted onError={() => setBroken(uri)} />}
      <View style={styles.mark}>
        <PlaybackIcon size={12} />
      </View>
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
