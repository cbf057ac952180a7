import { StatusBar } from 'react-native';

/** What the system's bars cover, in points: on an Android phone, an iPhone, and a small iPhone with a home button. */
const INSETS = {
  android: { top: 40, bottom: 24 },
  ios: { top: 59, bottom: 34 },
  small: { top: 20, bottom: 0 },
};

const BAR = 'position:fixed;left:0;right:0;z-index:2147483647;pointer-events:none;display:flex';
const CAMERA = {
  android: 'width:22px;height:22px;border-radius:11px;background:black',
  ios: 'width:120px;height:34px;border-radius:17px;background:black',
  small: '',
};

/**
 * Draws the status bar and the home indicator over the app, which lies beneath them as on a phone. Returns the insets that
 * keep the app's texts and buttons clear of them.
 */
export function showSystemBars(target: 'android' | 'ios') {
  const kind = target === 'ios' && innerHeight < 700 ? 'small' : target;
  const insets = { ...INSETS[kind], left: 0, right: 0 };
  const bars = document.createElement('div');
  bars.setAttribute('aria-hidden', 'true');
  bars.innerHTML = `
    <div style="${BAR};top:0;height:${insets.top}px;justify-content:space-around;align-items:center;color:white;font:600 14px sans-serif">
      9:41<i style="${CAMERA[kind]}"></i>100%
    </div>
    <div style="${BAR};bottom:8px;justify-content:center">
      <i style="width:${insets.bottom && 130}px;height:5px;border-radius:3px;background:gray"></i>
    </div>`;
  document.body.append(bars);
  StatusBar.setBarStyle = (style) => {
    const [status] = bars.children;
    if (status instanceof HTMLElement) {
      status.style.color = style === 'light-content' ? 'white' : 'black';
    }
  };
  return insets;
}
