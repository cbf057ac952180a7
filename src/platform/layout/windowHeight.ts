import { layoutHelper } from './layoutHelper';
import { type Measures, measures } from './measures';

export const W_HEIGHT = measures.window.height;
export const S_HEIGHT = measures.screenHeight;

/** Android's standard height. Phones with a camera cutout have a higher status bar. */
const STANDARD_STATUS_BAR_HEIGHT = 24;

/**
 * Returns the window's height without the status bar. On some phones the reported height already
 * excludes the status bar; the comparison with the screen's height recognises them.
 */
export function heightBelowStatusBar(
  { window, screenHeight, insets }: Pick<Measures, 'window' | 'screenHeight' | 'insets'>,
  statusBar: number,
): number {
  if (window.height === screenHeight) return window.height - statusBar;
  if (statusBar > STANDARD_STATUS_BAR_HEIGHT) return screenHeight - statusBar - insets.bottom;
  return window.height + insets.bottom === screenHeight ? window.height - statusBar : window.height;
}

export const getWHeightNoStatusBar = (): number =>
  heightBelowStatusBar(measures, layoutHelper.getStatusBarHeight());
