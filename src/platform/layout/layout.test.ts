import { expect, test } from 'vitest';
import { simulatedPhone } from '../simulatedPhone';
import { layoutConstants } from './constants';
import { isAspectRatioAvailable } from './isAspectRatioAvailable';
import { LayoutHelper } from './layoutHelper';
import type { Measures } from './measures';
import { getWHeightNoStatusBar, heightBelowStatusBar, S_HEIGHT, W_HEIGHT } from './windowHeight';

interface Device extends Partial<Omit<Measures, 'fontScale'>> {
  size: [width: number, height: number];
  fontScale?: number;
}

function layoutOf({ size: [width, height], fontScale = 1, ...rest }: Device) {
  const measures: Measures = {
    target: 'ios',
    window: { width, height },
    screenHeight: height,
    insets: { top: 0, bottom: 0 },
    headerHeight: (_window, top) => 44 + top,
    fontScale: () => fontScale,
    ...rest,
  };
  const helper = new LayoutHelper(measures);
  return { helper, ...layoutConstants(measures, helper) };
}

test('the sizes on an iPhone with a notch include its status bar', () => {
  const layout = layoutOf({ size: [390, 844], insets: { top: 47, bottom: 34 } });
  expect(layout.helper.statusBarHeight).toBe(47);
  expect(layout.helper.getSafeAreaBottomMargin()).toBe(40);
  expect(layout).toMatchObject({
    TAB_BAR_HEIGHT: 49,
    HEADER_MIN_HEIGHT: 91,
    WALLET_HEADER_HEIGHT: 312,
    WALLET_HEADER_MARGIN_TOP: 10,
    WALLET_HEADER_PADDING_TOP: 59,
    WALLET_HEADER_MOVE_DISTANCE: 312 - 91 - 10 - 45 - 15,
    WALLET_LOADER_MOVE_DISTANCE: 312 - 91 + 59,
    TRANSFERS_HEADER_HEIGHT: 177,
    TRANSFERS_HEADER_MAX_HEIGHT: 221,
    TEMPLATE_DETAILS_HEADER_HEIGHT: 230,
    TEMPLATE_DETAILS_BACKGROUND_HEIGHT: (844 / 3) * 2,
  });
});

test('an iPhone with a Dynamic Island has the same header margin as a phone without a notch', () => {
  const layout = layoutOf({ size: [393, 852], insets: { top: 59, bottom: 34 } });
  expect(layout.helper.statusBarHeight).toBe(49);
  expect(layout).toMatchObject({ TAB_BAR_HEIGHT: 49, WALLET_HEADER_MARGIN_TOP: 15 });
});

test('a Dynamic Island is recognised by the insets, on a screen of any size', () => {
  const { helper } = layoutOf({ size: [402, 874], insets: { top: 62, bottom: 34 } });
  expect(helper.isIPhoneWithDynamicIsland()).toBe(true);
  expect(helper.statusBarHeight).toBe(52);
  expect(helper.getSafeAreaBottomMargin()).toBe(40);
});

test("buttons stay above Android's navigation bar", () => {
  const insets = { top: 52, bottom: 48 };
  const { helper } = layoutOf({ target: 'android', size: [412, 915], insets });
  expect(helper.getSafeAreaBottomMargin()).toBe(68);
  expect(helper.isIPhoneWithMonobrow()).toBe(false);
});

test.each<[string, Device]>([
  ['an iPhone with a home button', { size: [375, 667], insets: { top: 20, bottom: 0 } }],
  ['an iPhone that starts sideways', { size: [844, 390], insets: { top: 0, bottom: 21 } }],
  [
    'an iPad whose window is as large as an iPhone',
    { size: [375, 812], isPad: true, insets: { top: 24, bottom: 20 } },
  ],
  ['an Android phone as large as an iPhone', { size: [375, 812], target: 'android' }],
])(
  '%s counts neither as an iPhone with a notch nor as one with a Dynamic Island',
  (_name, device) => {
    const { helper, TAB_BAR_HEIGHT } = layoutOf(device);
    expect(helper.isIPhoneWithMonobrow() || helper.isIPhoneWithDynamicIsland()).toBe(false);
    expect(helper.statusBarHeight).toBe(20);
    expect(helper.getSafeAreaBottomMargin()).toBe(20);
    expect(TAB_BAR_HEIGHT).toBe(69);
  },
);

test('headers are higher on a small Android phone with large texts', () => {
  const layout = layoutOf({
    target: 'android',
    size: [360, 640],
    fontScale: 1.3,
    insets: { top: 24, bottom: 0 },
  });
  expect(layout.helper.getStatusBarHeight()).toBe(24);
  expect(layout.helper.getStatusBarHeight(true)).toBe(0);
  expect(layout.helper.selectBasedOnScreenAndFont('small', 'large')).toBe('small');
  expect(layout).toMatchObject({
    HEADER_MIN_HEIGHT: 68,
    WALLET_HEADER_HEIGHT: 361.25,
    WALLET_HEADER_MARGIN_TOP: 25,
    WALLET_HEADER_PADDING_TOP: 44,
    TRANSFERS_HEADER_HEIGHT: 225,
    TAB_BAR_HEIGHT: 69,
  });
});

test('the tokens on the home page can be seen with the largest text of an iPhone', () => {
  const insets = { top: 47, bottom: 34 };
  const layout = layoutOf({ size: [390, 844], insets, fontScale: 3.571 });
  expect(layout.WALLET_HEADER_HEIGHT).toBeLessThan(844 * 0.6);
});

test('an iPad keeps its layout when the user enlarges the texts', () => {
  const { helper } = layoutOf({ size: [768, 1024], isPad: true, fontScale: 2 });
  expect(helper.selectBasedOnScreenAndFont('small', 'large')).toBe('large');
});

test('the page of the web target is a column, even in a wide window', () => {
  const layout = layoutOf({ target: 'web', size: [1280, 720] });
  expect(layout).toMatchObject({
    W_WIDTH: 500,
    DIMENSIONS_WIDTH: 1280,
    STATUSBAR_HEIGHT: 0,
    CIRCLE_IMAGE_TOP_PADDING: 20,
    TRANSFERS_HEADER_HEIGHT: 200,
    TAB_BAR_HEIGHT: 69,
  });
});

test.each([
  [0.9, 1],
  [1, 1],
  [1.05, 0.925],
  [1.1, 1],
  [1.2, 1.1],
  [1.3, 1.25],
  [1.31, 1.06],
  [1.69, 1.44],
  [1.7, 1.35],
  [1.9, 1.62],
  [2, 1.405],
  [3, 2.405],
])('at the text size %s the height of headers is multiplied by %s', (fontScale, index) => {
  const { helper } = layoutOf({ size: [360, 700], fontScale });
  expect(helper.getFontScaleIndex()).toBeCloseTo(index, 9);
});

test.each([
  { statusBar: 24, window: 640, screen: 664, bottom: 24, height: 616 },
  { statusBar: 24, window: 640, screen: 688, bottom: 24, height: 640 },
  { statusBar: 24, window: 640, screen: 640, bottom: 24, height: 616 },
  { statusBar: 32, window: 780, screen: 844, bottom: 0, height: 812 },
  { statusBar: 47, window: 844, screen: 844, bottom: 0, height: 797 },
])('a window of $window on a screen of $screen leaves $height below the status bar', (phone) => {
  const measures = {
    window: { width: 360, height: phone.window },
    screenHeight: phone.screen,
    insets: { top: 0, bottom: phone.bottom },
  };
  expect(heightBelowStatusBar(measures, phone.statusBar)).toBe(phone.height);
});

test('the window of the simulated phone covers its whole screen, also beneath the status bar', () => {
  const { size = { height: 0 }, insets = { top: 0 } } = simulatedPhone ?? {};
  const { height } = size;
  expect([W_HEIGHT, S_HEIGHT, getWHeightNoStatusBar()]).toEqual([
    height,
    height,
    height - insets.top,
  ]);
});

test.each([
  ['Mozilla/5.0 (Macintosh) AppleWebKit/605.1.15 Version/14.1 Safari/605.1.15', false],
  ['Mozilla/5.0 (Macintosh) AppleWebKit/605.1.15 Version/15.0 Safari/605.1.15', true],
  ['Mozilla/5.0 (X11) AppleWebKit/537.36 Chrome/156.0.0.0 Safari/537.36', true],
  ['', true],
])('only Safari up to version 14 ignores the aspect ratio: %s', (userAgent, isAvailable) => {
  expect(isAspectRatioAvailable(userAgent)).toBe(isAvailable);
});
