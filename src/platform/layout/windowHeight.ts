import { layoutHelper } from './layoutHelper';
import { type Measures, measures } from './measures';

export const W_HEIGHT = measures.window.height;
export const S_HEIGHT = measures.screenHeight;

/** Whether the window already leaves out the bars of the system differs from phone to phone. */
export function heightBelowStatusBar(
  { window, screenHeight, insets }: Pick<Measures, 'window' | 'screenHeight' | 'insets'>,
  statusBar: number,
): number {
  if (statusBar > 24) {
    return screenHeight === window.height
      ? window.height - statusBar
      : screenHeight - statusBar - insets.bottom;
  }
  return window.height + insets.bottom === screenHeight ? window.height - statusBar : window.height;
}

export const getWHeightNoStatusBar = (): number =>
  heightBelowStatusBar(measures, layoutHelper.getStatusBarHeight());
