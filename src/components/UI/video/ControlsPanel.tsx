import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { PauseIcon } from '@/components/Icons/PauseIcon';
import { PlaybackIcon } from '@/components/Icons/PlaybackIcon';
import { useThrottle } from '@/hooks/useThrottle';
import { secondsToHms } from '@/lib/time';
import { adjustable } from '@/platform/input/adjustable';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ButtonIcon } from '../ButtonIcon';
import { Text } from '../Text';
import {
  CONTROLS_PANEL_HEIGHT,
  DOT_SIZE,
  PLAYBACK_ICON_SIZE,
  PROGRESS_BAR_HEIGHT,
} from './constants';
import type { Playback } from './usePlayback';

const SEEK_THROTTLE_MS = 100;
const gradient = [Colors.blackWithOpacity0, 'rgba(0, 0, 0, 0.35)', 'rgba(0, 0, 0, 0.8)'] as const;
const formatTime = (seconds: number) => secondsToHms(Math.round(seconds));

export function ControlsPanel({ playback }: { playback: Playback }) {
  const translate = useTranslation();
  const { paused, currentTime, duration, toggle } = playback;
  const Icon = paused ? PlaybackIcon : PauseIcon;
  return (
    <LinearGradient colors={gradient} locations={[0, 0.3, 1]} style={styles.panel}>
      <View style={styles.times}>
        <Text style={styles.time} testID="Video-CurrentTime">
          {formatTime(currentTime)}
        </Text>
        {duration > 0 && <Text style={styles.time}>{formatTime(duration)}</Text>}
      </View>
      <View style={styles.controls}>
        <ButtonIcon
          icon={<Icon size={PLAYBACK_ICON_SIZE} color={Colors.white} />}
          onPress={toggle}
          accessibilityLabel={translate(paused ? 'media.play' : 'media.pause')}
        />
        <SeekBar playback={playback} />
      </View>
    </LinearGradient>
  );
}

function SeekBar({ playback: { currentTime, duration, seek } }: { playback: Playback }) {
  const translate = useTranslation();
  const [maxDotX, setMaxDotX] = useState(0);
  const dotX = useSharedValue(0);
  const dotScale = useSharedValue(1);
  const isDragged = useSharedValue(false);

  const playedX = duration > 0 ? Math.min(currentTime / duration, 1) * maxDotX : 0;
  useEffect(() => {
    if (!isDragged.get()) dotX.set(withTiming(playedX, { duration: 50, easing: Easing.linear }));
  }, [playedX, dotX, isDragged]);

  const seekOnDrag = useThrottle(seek, SEEK_THROTTLE_MS);
  /** Moves the dot, and returns the time in the video that belongs to its new position. */
  const moveDotTo = (x: number) => {
    'worklet';
    const offset = Math.min(Math.max(x - DOT_SIZE / 2, 0), maxDotX);
    dotX.set(offset);
    return (offset / maxDotX) * duration;
  };
  const drag = Gesture.Pan()
    .enabled(duration > 0 && maxDotX > 0)
    .minDistance(0)
    .onBegin(({ x }) => {
      isDragged.set(true);
      dotScale.set(withSpring(1.3));
      moveDotTo(x);
    })
    .onUpdate(({ x }) => scheduleOnRN(seekOnDrag, moveDotTo(x)))
    .onFinalize(() => {
      isDragged.set(false);
      dotScale.set(withSpring(1));
      scheduleOnRN(seek, (dotX.get() / maxDotX) * duration);
    });

  const dot = useAnimatedStyle(() => ({
    transform: [{ translateX: dotX.get() }, { scale: dotScale.get() }],
  }));
  return (
    <GestureDetector gesture={drag}>
      <View
        style={styles.touchArea}
        onLayout={({ nativeEvent }) => setMaxDotX(Math.max(0, nativeEvent.layout.width - DOT_SIZE))}
        aria-label={translate('media.position')}
        aria-valuemin={0}
        aria-valuemax={Math.round(duration)}
        aria-valuenow={Math.round(currentTime)}
        {...adjustable((steps) => seek(currentTime + steps))}
      >
        <View style={styles.bar} />
        <Animated.View style={[styles.dot, dot]} />
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  panel: {
    height: CONTROLS_PANEL_HEIGHT,
    justifyContent: 'flex-end',
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: MetricsSizes.medium,
  },
  times: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginLeft: PLAYBACK_ICON_SIZE + MetricsSizes.regular,
    marginBottom: MetricsSizes.tiny,
  },
  time: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.tiny, color: Colors.white },
  controls: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.regular },
  touchArea: {
    flex: 1,
    justifyContent: 'center',
    height: DOT_SIZE + 2 * MetricsSizes.small,
    marginVertical: -MetricsSizes.small,
    cursor: 'pointer',
  },
  bar: { height: PROGRESS_BAR_HEIGHT, borderRadius: 4, backgroundColor: Colors.whisper },
  dot: {
    position: 'absolute',
    width: DOT_SIZE,
    height: DOT_SIZE,
    borderRadius: DOT_SIZE / 2,
    backgroundColor: Colors.white,
    boxShadow: '0 0 3px rgba(0, 0, 0, 0.4)',
  },
});
