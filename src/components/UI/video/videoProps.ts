import type { Ref } from 'react';

export interface VideoHandle {
  seek(seconds: number): void;
}

/** Both are 0 where the video does not tell; a stream has no duration. */
export interface VideoInfo {
  /** Width by height. */
  ratio: number;
  /** Seconds. */
  duration: number;
}

/** The platform's player. It fills its parent. */
export interface VideoProps {
  uri: string;
  paused?: boolean;
  muted?: boolean;
  /** The platform's own controls. */
  controls?: boolean;
  resizeMode?: 'cover' | 'contain';
  onLoad?(info: VideoInfo): void;
  onBuffer?(isBuffering: boolean): void;
  onProgress?(seconds: number): void;
  onEnd?(): void;
  /** The platform's own controls have started it. */
  onPlay?(): void;
  /** The system has paused it: a call has come, or the app has left the screen. */
  onPause?(): void;
  onError?(): void;
  ref?: Ref<VideoHandle>;
}

const known = (value: number) => (Number.isFinite(value) && value > 0 ? value : 0);

export const videoInfo = (width: number, height: number, duration: number): VideoInfo => ({
  ratio: known(width / height),
  duration: known(duration),
});
