import type { Ref } from 'react';

export interface VideoHandle {
  seek(seconds: number): void;
}

/** Unknown values are 0. A stream has no duration. */
export interface VideoInfo {
  /** The width divided by the height. */
  ratio: number;
  /** The duration in seconds. */
  duration: number;
}

/** The props of the platform's player, which fills its parent. */
export interface VideoProps {
  uri: string;
  paused?: boolean;
  muted?: boolean;
  /** Shows the platform's own controls. */
  controls?: boolean;
  resizeMode?: 'cover' | 'contain';
  onLoad?(info: VideoInfo): void;
  onBuffer?(isBuffering: boolean): void;
  onProgress?(seconds: number): void;
  onEnd?(): void;
  /** Called when the video has started to play, also through the platform's own controls. */
  onPlay?(): void;
  /** Called when the video was paused, even by the system, and when the browser refuses to play it. */
  onPause?(): void;
  onError?(): void;
  ref?: Ref<VideoHandle>;
}

const knownOrZero = (value: number) => (Number.isFinite(value) && value > 0 ? value : 0);

export const videoInfo = (width: number, height: number, duration: number): VideoInfo => ({
  ratio: knownOrZero(width / height),
  duration: knownOrZero(duration),
});
