import { type Measures, measures } from './measures';

/** The page of the web target is a column of at most this width. */
export const MAX_WEB_WIDTH = 500;

/** Of an iPhone with a home button, and of an iPad. */
const STATUSBAR_DEFAULT_HEIGHT = 20;
/** Top insets are 44 to 50 below a notch, and 59 or more below a Dynamic Island. */
const DEEPEST_NOTCH = 54;
/** The inset leaves this much room below an island, which is no part of the status bar. */
const BELOW_ISLAND = 10;

/** The class of the device, and choices between two values by it. Taken once, at the start. */
export class LayoutHelper {
  readonly DIMENSIONS_WIDTH: number;
  readonly WEB_WIDTH: number;
  readonly W_WIDTH: number;
  readonly W_HEIGHT: number;

  readonly isBigFontScale: boolean;
  readonly isSmallScreen: boolean;
  readonly statusBarHeight: number;
  /** An iPhone with a notch. */
  readonly isIPhoneWithMonobrowVar: boolean;
  readonly isIPhoneWithDynamicIslandVar: boolean;
  collectionDetailsHeaderHeight: number | undefined;

  constructor(private readonly device: Measures) {
    const { target, window } = device;
    this.DIMENSIONS_WIDTH = window.width;
    this.WEB_WIDTH = Math.min(window.width, MAX_WEB_WIDTH);
    this.W_WIDTH = target === 'web' ? this.WEB_WIDTH : this.DIMENSIONS_WIDTH;
    this.W_HEIGHT = window.height;
    this.isBigFontScale = device.fontScale() > 1;
    this.isSmallScreen = window.height < 700;

    const cutout = this.findCutout();
    this.statusBarHeight = cutout?.statusBar ?? STATUSBAR_DEFAULT_HEIGHT;
    this.isIPhoneWithMonobrowVar = cutout?.kind === 'notch';
    this.isIPhoneWithDynamicIslandVar = cutout?.kind === 'island';
  }

  /** By the insets: a list of sizes would miss every iPhone that comes after it. */
  private findCutout() {
    const { target, isPad, isTV, insets } = this.device;
    if (target !== 'ios' || isPad || isTV) return undefined;
    if (insets.bottom === 0 || insets.top <= STATUSBAR_DEFAULT_HEIGHT) return undefined;
    return insets.top > DEEPEST_NOTCH
      ? { kind: 'island', statusBar: insets.top - BELOW_ISLAND }
      : { kind: 'notch', statusBar: insets.top };
  }

  /** `withoutAndroid`: 0 on Android. */
  getStatusBarHeight(withoutAndroid = false): number {
    const { target, androidStatusBarHeight } = this.device;
    if (target === 'ios') return this.statusBarHeight;
    return target === 'android' && !withoutAndroid ? androidStatusBarHeight() : 0;
  }

  /** The room that buttons at the bottom of a screen keep below them. */
  getSafeAreaBottomMargin = (): number => {
    const { target, insets } = this.device;
    // Android draws edge to edge, beneath its navigation bar.
    if (target === 'android') return 20 + insets.bottom;
    return this.selectIphoneWithMonobrowOrDynamicIsland(40, 20);
  };

  isIPad = (): boolean | undefined => this.device.isPad;
  isIPhoneWithMonobrow = (): boolean => this.isIPhoneWithMonobrowVar;
  isIPhoneWithDynamicIsland = (): boolean => this.isIPhoneWithDynamicIslandVar;

  selectStyle<A, B>(condition: boolean, a: A, b: B): A | B {
    return condition ? a : b;
  }

  selectSmallScreenWidth<A, B>(a: A, b: B): A | B {
    return this.selectStyle(this.isSmallScreen, a, b);
  }

  selectBasedOnScreenAndFont<A, B>(a: A, b: B): A | B {
    const isCramped = this.isBigFontScale || this.isSmallScreen;
    return this.selectStyle(isCramped && !this.isIPad(), a, b);
  }

  selectIphoneWithMonobrowOrDynamicIsland<A, B>(a: A, b: B): A | B {
    const isEither = this.isIPhoneWithMonobrowVar || this.isIPhoneWithDynamicIslandVar;
    return this.selectStyle(isEither, a, b);
  }

  selectIOS<A, B>(a: A, b: B): A | B {
    return this.selectStyle(this.device.target === 'ios', a, b);
  }

  /**
   * By how much headers grow with the user's text size. The curve jumps and dips below 1 just above
   * the standard size; the headers were drawn for it, so its rounding is to stay as it is.
   */
  getFontScaleIndex(): number {
    if (!this.isBigFontScale) return 1;
    const scale = this.device.fontScale();
    const digit = Math.trunc((scale % 1) * 10);
    if (scale <= 1.3) return scale - 0.1 + (digit - 1) * 0.025;
    if (scale < 1.7) return scale - 0.25;
    return scale - 0.35 + (digit - 7) * 0.035;
  }

  calculateResponsiveSize(a: number, b: number): number {
    return this.selectSmallScreenWidth(a, b) * this.getFontScaleIndex();
  }

  setCollectionDetailsHeaderHeight(height: number): void {
    this.collectionDetailsHeaderHeight = height;
  }

  getCollectionDetailsHeaderHeight(): number | undefined {
    return this.collectionDetailsHeaderHeight;
  }
}

export const layoutHelper = new LayoutHelper(measures);
