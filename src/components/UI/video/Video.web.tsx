import { useEffect, useImperativeHandle, useRef } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { type VideoProps, videoInfo } from './videoProps';

const fillsParent = { position: 'absolute', inset: 0, width: '100%', height: '100%' } as const;

/** The browser's own video element, so that no player has to be downloaded. */
export function Video({ uri, paused = true, muted = false, controls, ref, ...video }: VideoProps) {
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({
    seek(seconds) {
      if (element.current) element.current.currentTime = seconds;
    },
  }));

  const onPause = useEvent(() => video.onPause?.());
  useEffect(() => {
    if (paused) element.current?.pause();
    // The promise is rejected if the browser refuses to play, or if the video is paused before it starts.
    else element.current?.play().catch(() => element.current?.paused && onPause());
  }, [paused, onPause]);

  return (
    <video
      ref={element}
      // Without a start time Safari shows no frame before the video plays.
      src={`${uri}#t=0.001`}
      preload="metadata"
      playsInline
      muted={muted}
      controls={controls}
      tabIndex={controls ? 0 : -1}
      style={{ ...fillsParent, objectFit: video.resizeMode ?? 'cover' }}
      data-testid="Video"
      onLoadedMetadata={({ currentTarget: { videoWidth, videoHeight, duration } }) =>
        video.onLoad?.(videoInfo(videoWidth, videoHeight, duration))
      }
      onWaiting={() => video.onBuffer?.(true)}
      onCanPlay={() => video.onBuffer?.(false)}
      onTimeUpdate={({ currentTarget }) => video.onProgress?.(currentTarget.currentTime)}
      // Events arrive late: by then the video may have been paused or started again.
      onPlay={({ currentTarget }) => currentTarget.paused || video.onPlay?.()}
      onEnded={() => video.onEnd?.()}
      onPause={({ currentTarget }) => currentTarget.paused && onPause()}
      onError={() => video.onError?.()}
    />
  );
}
