import { useRef, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import type { VideoHandle, VideoInfo } from './videoProps';

/** Within this time before the end, the play button starts the video from the beginning. */
const END_TOLERANCE_S = 0.25;

/** Returns the state of a `Video`, functions to control it, and as `video` the props for it. */
export function usePlayback() {
  const ref = useRef<VideoHandle>(null);
  const [info, setInfo] = useState<VideoInfo>();
  const [isBuffering, setBuffering] = useState(false);
  const [isBroken, setBroken] = useState(false);
  const [paused, setPaused] = useState(true);
  const [currentTime, setCurrentTime] = useState(0);
  const hasEnded = useRef(false);
  const duration = info?.duration ?? 0;

  const jumpTo = (seconds: number) => {
    ref.current?.seek(seconds);
    setCurrentTime(seconds);
    hasEnded.current = duration > 0 && seconds > duration - END_TOLERANCE_S;
  };
  const seek = useEvent((seconds: number) => {
    if (duration > 0) jumpTo(Math.min(Math.max(seconds, 0), duration));
  });
  const toggle = useEvent(() => {
    if (paused && hasEnded.current) jumpTo(0);
    setPaused(!paused);
  });
  const pause = useEvent(() => setPaused(true));

  return {
    info,
    duration,
    currentTime,
    paused,
    isBroken,
    seek,
    toggle,
    pause,
    isWaiting: !isBroken && (!info || isBuffering),
    video: {
      ref,
      paused,
      onLoad: setInfo,
      onBuffer: setBuffering,
      onProgress: setCurrentTime,
      onPlay: () => setPaused(false),
      onPause: pause,
      onEnd() {
        hasEnded.current = true;
        pause();
      },
      onError: () => setBroken(true),
    },
  };
}

export type Playback = ReturnType<typeof usePlayback>;
