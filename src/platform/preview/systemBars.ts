import { StatusBar } from 'react-native';

/** What the bars cover, in points, and the size of the camera or the island in the status bar. */
const BARS = {
  android: { top: 40, bottom: 24, camera: 'width:22px;height:22px' },
  ios: { top: 59, bottom: 34, camera: 'width:120px;height:34px' },
  iosWithHomeButton: { top: 20, bottom: 0, camera: '' },
};

const BAR = 'position:fixed;left:0;right:0;z-index:2147483647;pointer-events:none;display:flex';

/**
 * Draws the status bar and the home indicator over the app, which lies beneath them as on a phone. Returns the insets that
 * keep the app's texts and buttons clear of them.
 */
export function showSystemBars(target: 'android' | 'ios') {
  const hasHomeButton = target === 'ios' && innerHeight < 700;
  const { top, bottom, camera } = BARS[hasHomeButton ? 'iosWithHomeButton' : target];
  const bars = document.createElement('div');
  bars.ariaHidden = 'true';
  bars.innerHTML = `
    <div style="${BAR};top:0;height:${top}px;justify-content:space-around;align-items:center;font:600 14px sans-serif">
      9:41<i style="${camera};border-radius:17px;background:black"></i>100%
    </div>
    <div style="${BAR};bottom:8px;justify-content:center">
      <i style="width:${bottom && 130}px;height:5px;border-radius:3px;background:gray"></i>
    </div>`;
  document.body.append(bars);
  StatusBar.setBarStyle = (style) => {
    bars.style.color = style === 'light-content' ? 'white' : 'black';
  };
  return { top, bottom, left: 0, right: 0 };
}
