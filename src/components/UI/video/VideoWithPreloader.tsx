import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useDerivedValue, withTiming } from 'react-native-reanimated';
import { ExitFullScreenIcon } from '@/components/Icons/ExitFullScreenIcon';
import { FullScreenIcon } from '@/components/Icons/FullScreenIcon';
import { PlaybackIcon } from '@/components/Icons/PlaybackIcon';
import { BOTTOM_INSET, STATUSBAR_HEIGHT } from '@/platform/layout/constants';
import { target } from '@/platform/target';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ButtonIcon } from '../ButtonIcon';
import { CircleButtonIcon } from '../CircleButtonIcon';
import { DelayedSpinner, type SpinnerSize } from '../DelayedSpinner';
import { type Frame, fitInto, frameBetween } from '../frame';
import { emptyImage } from '../imageSource';
import { useDismissKey } from '../overlay/useDismissKey';
import { fadedStyle } from '../tabs/fadedStyle';
import { ControlsPanel } from './ControlsPanel';
import { usePlayback } from './usePlayback';
import { Video } from './Video';

interface Props {
  uri: string;
  /** The frame within the parent that is available to the video outside of full screen. */
  inlineFrame: Frame;
  /** The frame within the parent that the video covers in full screen. */
  fullScreenFrame: Frame;
  borderRadius: number;
  /** Fits the whole video into `inlineFrame`. By default it is cropped to fill that frame. */
  withRatio?: boolean;
  loaderSize?: SpinnerSize;
  /** Shows the platform's own controls instead of the app's. */
  withDefaultControls?: boolean;
  /** Whether another screen covers the video. This pauses the video until the user plays it again. */
  isHidden?: boolean;
  /** Called when full screen begins to open, and when it begins to close. */
  onFullScreenPress?(isFullScreen: boolean): void;
}

const fade = { duration: 200 };

/** A video with a play button, controls, and a full screen mode that covers its parent. */
export function VideoWithPreloader({
  uri,
  inlineFrame,
  fullScreenFrame,
  borderRadius,
  ...props
}: Props) {
  const { withDefaultControls = false, isHidden = false } = props;
  const translate = useTranslation();
  const playback = usePlayback();
  const { info, isBroken, pause } = playback;
  const [isStarted, setStarted] = useState(false);
  const [isPanelOpened, setPanelOpened] = useState(false);
  const [fullscreen, setFullscreen] = useState(false);

  function changeFullscreen(isOn: boolean) {
    setFullscreen(isOn);
    setPanelOpened(true);
    props.onFullScreenPress?.(isOn);
  }
  useDismissKey(fullscreen, () => {
    changeFullscreen(false);
    return true;
  });
  useEffect(() => {
    if (isHidden) pause();
  }, [isHidden, pause]);

  const videoFrame = props.withRatio ? fitInto(inlineFrame, info?.ratio || 1) : inlineFrame;
  const fullScreenProgress = useDerivedValue(() => withTiming(fullscreen ? 1 : 0, fade));
  const panelOpacity = useDerivedValue(() => withTiming(isPanelOpened ? 1 : 0, fade));
  const movement = useAnimatedStyle(() => ({
    ...frameBetween(videoFrame, fullScreenFrame, fullScreenProgress.get()),
    borderRadius: borderRadius * (1 - fullScreenProgress.get()),
  }));
  const backdrop = useAnimatedStyle(() => ({ opacity: fullScreenProgress.get() }));
  const panel = useAnimatedStyle(() => fadedStyle(panelOpacity.get()));
  const hasControls = !withDefaultControls && info !== undefined;
  const FullScreenToggleIcon = fullscreen ? ExitFullScreenIcon : FullScreenIcon;

  return (
    <>
      <Animated.View style={[styles.backdrop, backdrop]} />
      <Animated.View style={[styles.player, movement]} testID="VideoPlayer">
        {isBroken ? (
          <Image source={emptyImage} style={StyleSheet.absoluteFill} testID="Video-Broken" />
        ) : (
          <Video
            {...playback.video}
            uri={uri}
            resizeMode={fullscreen || !info?.ratio ? 'contain' : 'cover'}
            controls={withDefaultControls}
          />
        )}
        {playback.isWaiting && (
          <DelayedSpinner color={Colors.white} size={props.loaderSize} style={styles.spinner} />
        )}
        {hasControls && isStarted && (
          <>
            <Pressable
              onPress={() => setPanelOpened(!isPanelOpened)}
              role="button"
              aria-label={translate('media.controls')}
              aria-expanded={isPanelOpened}
              style={StyleSheet.absoluteFill}
            />
            <Animated.View style={[styles.corner, fullscreen && styles.belowStatusBar, panel]}>
              <ButtonIcon
                icon={<FullScreenToggleIcon size={20} color={Colors.white} />}
                onPress={() => changeFullscreen(!fullscreen)}
                accessibilityLabel={translate(
                  fullscreen ? 'media.exitFullScreen' : 'media.fullScreen',
                )}
                style={styles.cornerButton}
              />
            </Animated.View>
            <Animated.View style={[styles.panel, fullscreen && styles.aboveInset, panel]}>
              <ControlsPanel playback={playback} />
            </Animated.View>
          </>
        )}
        {hasControls && !isStarted && !isBroken && (
          <View style={styles.middle}>
            <CircleButtonIcon
              size={65}
              icon={<PlaybackIcon size={20} color={Colors.black} />}
              onPress={() => {
                setStarted(true);
                setPanelOpened(true);
                playback.toggle();
              }}
              accessibilityLabel={translate('media.play')}
            />
          </View>
        )}
      </Animated.View>
      {target === 'ios' && fullscreen && <StatusBar animated hidden={!isPanelOpened} />}
    </>
  );
}

const middle = {
  ...StyleSheet.absoluteFill,
  alignItems: 'center',
  justifyContent: 'center',
} as const;

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Colors.black, pointerEvents: 'none' },
  player: {
    position: 'absolute',
    overflow: 'hidden',
    backgroundColor: Colors.black,
    boxShadow: '0 12px 32px rgba(0, 0, 0, 0.22)',
  },
  middle,
  spinner: { ...middle, pointerEvents: 'none' },
  corner: { position: 'absolute', top: MetricsSizes.small, left: MetricsSizes.small },
  belowStatusBar: { top: STATUSBAR_HEIGHT + MetricsSizes.small, left: MetricsSizes.medium },
  cornerButton: {
    padding: 7,
    borderRadius: 7,
    backgroundColor: Colors.videoFullscreenButtonBackground,
  },
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  aboveInset: { bottom: BOTTOM_INSET },
});
