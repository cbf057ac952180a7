import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { Frame } from '@/components/UI/frame';
import { W_HEIGHT, W_WIDTH } from '@/platform/layout/constants';

/** The frame of a view that fills the screen. It is the window's until the view has been laid out. */
export function useScreenFrame() {
  const [screen, setScreen] = useState<Frame>({
    left: 0,
    top: 0,
    width: W_WIDTH,
    height: W_HEIGHT,
  });
  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    // A browser gives a screen that is covered by another one no size.
    if (layout.height > 0) setScreen({ ...screen, width: layout.width, height: layout.height });
  }
  return { screen, onLayout };
}
