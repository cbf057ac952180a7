import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import { type VideoProps, videoInfo } from './videoProps';

// The times are in seconds.
const bufferConfig = {
  preferredForwardBufferDuration: 50,
  minBufferForPlayback: 1,
  waitsToMinimizeStalling: true,
};
/** For lists, which show only the first frame and must not download whole videos. */
const posterBufferConfig = { ...bufferConfig, preferredForwardBufferDuration: 1 };
const PROGRESS_INTERVAL_S = 0.25;

/** The native video player. It has not been tried on a device. */
export function Video({ uri, paused = true, muted = false, ref, ...video }: VideoProps) {
  const isPoster = !video.onProgress;
  const player = useVideoPlayer(uri, (created) => {
    created.muted = muted;
    created.allowsExternalPlayback = false;
    created.bufferOptions = isPoster ? posterBufferConfig : bufferConfig;
    created.timeUpdateEventInterval = isPoster ? 0 : PROGRESS_INTERVAL_S;
  });
  useImperativeHandle(ref, () => ({
    seek(seconds) {
      player.currentTime = seconds;
    },
  }));
  useEffect(() => (paused ? player.pause() : player.play()), [player, paused]);

  useEventListener(player, 'sourceLoad', ({ duration, availableVideoTracks: [track] }) =>
    video.onLoad?.(videoInfo(track?.size.width ?? 0, track?.size.height ?? 0, duration)),
  );
  useEventListener(player, 'statusChange', ({ status }) => {
    video.onBuffer?.(status === 'loading');
    if (status === 'error') video.onError?.();
  });
  useEventListener(player, 'playingChange', ({ isPlaying }) => {
    if (isPlaying) video.onPlay?.();
    // The player also reports a stop while it buffers, which is not a pause.
    else if (player.status === 'readyToPlay') video.onPause?.();
  });
  useEventListener(player, 'timeUpdate', ({ currentTime }) => video.onProgress?.(currentTime));
  useEventListener(player, 'playToEnd', () => video.onEnd?.());

  return (
    <VideoView
      player={player}
      nativeControls={video.controls ?? false}
      contentFit={video.resizeMode ?? 'cover'}
      // Android's default surface supports neither rounded corners nor opacity.
      surfaceType="textureView"
      style={StyleSheet.absoluteFill}
      testID="Video"
    />
  );
}
