import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { Frame } from '@/components/UI/frame';
import { W_HEIGHT, W_WIDTH } from '@/platform/layout/constants';

/**
 * Returns the frame of a view that fills the screen. Until the view has been laid out, it is the
 * frame of the window.
 */
export function useScreenFrame() {
  const [screen, setScreen] = useState<Frame>({
    left: 0,
    top: 0,
    width: W_WIDTH,
    height: W_HEIGHT,
  });
  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    // In a browser, this reports a height of 0 while another screen covers the view.
    if (layout.height > 0) setScreen({ ...screen, width: layout.width, height: layout.height });
  }
  return { screen, onLayout };
}
