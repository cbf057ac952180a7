import { type Measures, measures } from './measures';

/** The page of the web target is a column of at most this width. */
export const MAX_WEB_WIDTH = 500;

/** The height of the status bar on an iPhone with a home button, and on an iPad. */
const STATUSBAR_DEFAULT_HEIGHT = 20;
/** The top inset is 44 to 50 with a notch, and 59 or more with a Dynamic Island. */
const MAX_NOTCH_INSET = 54;
/** The inset of an island includes this gap below it, which is not part of the status bar. */
const ISLAND_GAP = 10;

/** Recognises the kind of device once, at the start, and selects values for it. */
export class LayoutHelper {
  readonly DIMENSIONS_WIDTH: number;
  readonly WEB_WIDTH: number;
  /** The width of the app: on the web target that of its column, elsewhere that of the window. */
  readonly W_WIDTH: number;
  readonly W_HEIGHT: number;

  readonly isBigFontScale: boolean;
  readonly isSmallScreen: boolean;
  /** Correct only on iPhones and iPads. `getStatusBarHeight` returns the height on every device. */
  readonly statusBarHeight: number;
  /** True on an iPhone with a notch. */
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

  /**
   * Recognises a notch or a Dynamic Island by the insets. A list of screen sizes would miss every later
   * iPhone.
   */
  private findCutout() {
    const { target, isPad, isTV, insets } = this.device;
    if (target !== 'ios' || isPad || isTV) return undefined;
    if (insets.bottom === 0 || insets.top <= STATUSBAR_DEFAULT_HEIGHT) return undefined;
    return insets.top > MAX_NOTCH_INSET
      ? { kind: 'island', statusBar: insets.top - ISLAND_GAP }
      : { kind: 'notch', statusBar: insets.top };
  }

  /** With `withoutAndroid` the height is 0 on Android. */
  getStatusBarHeight(withoutAndroid = false): number {
    const { target, insets } = this.device;
    if (target === 'ios') return this.statusBarHeight;
    return target === 'android' && !withoutAndroid ? insets.top : 0;
  }

  /** Returns the margin below the buttons at the bottom of a screen. */
  getSafeAreaBottomMargin = (): number => {
    const { target, insets } = this.device;
    // Android lets the app extend beneath its navigation bar.
    if (target === 'android') return 20 + insets.bottom;
    return this.selectIphoneWithMonobrowOrDynamicIsland(40, 20);
  };

  isIPad = (): boolean | undefined => this.device.isPad;
  /** The monobrow is the notch of an iPhone. */
  isIPhoneWithMonobrow = (): boolean => this.isIPhoneWithMonobrowVar;
  isIPhoneWithDynamicIsland = (): boolean => this.isIPhoneWithDynamicIslandVar;

  selectStyle<A, B>(condition: boolean, ifTrue: A, ifFalse: B): A | B {
    return condition ? ifTrue : ifFalse;
  }

  /** Despite the name, a screen is small here if its height is small, whatever its width. */
  selectSmallScreenWidth<A, B>(onSmallScreen: A, otherwise: B): A | B {
    return this.selectStyle(this.isSmallScreen, onSmallScreen, otherwise);
  }

  /** Selects the first value where space is short: on a small screen, or with large texts. */
  selectBasedOnScreenAndFont<A, B>(ifCramped: A, otherwise: B): A | B {
    const isCramped = this.isBigFontScale || this.isSmallScreen;
    return this.selectStyle(isCramped && !this.isIPad(), ifCramped, otherwise);
  }

  selectIphoneWithMonobrowOrDynamicIsland<A, B>(onEither: A, otherwise: B): A | B {
    const isEither = this.isIPhoneWithMonobrowVar || this.isIPhoneWithDynamicIslandVar;
    return this.selectStyle(isEither, onEither, otherwise);
  }

  selectIOS<A, B>(onIOS: A, otherwise: B): A | B {
    return this.selectStyle(this.device.target === 'ios', onIOS, otherwise);
  }

  /**
   * Returns the factor by which headers grow with the user's text size. The curve jumps, and dips below
   * 1 just above the standard size; the headers were designed for it, so it must stay as it is.
   */
  getFontScaleIndex(): number {
    if (!this.isBigFontScale) return 1;
    const scale = this.device.fontScale();
    const digit = Math.trunc((scale % 1) * 10);
    if (scale <= 1.3) return scale - 0.1 + (digit - 1) * 0.025;
    if (scale < 1.7) return scale - 0.25;
    return scale - 0.35 + (digit - 7) * 0.035;
  }

  calculateResponsiveSize(onSmallScreen: number, otherwise: number): number {
    return this.selectSmallScreenWidth(onSmallScreen, otherwise) * this.getFontScaleIndex();
  }

  setCollectionDetailsHeaderHeight(height: number): void {
    this.collectionDetailsHeaderHeight = height;
  }

  getCollectionDetailsHeaderHeight(): number | undefined {
    return this.collectionDetailsHeaderHeight;
  }
}

export const layoutHelper = new LayoutHelper(measures);
