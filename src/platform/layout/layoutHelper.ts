import { type Measures, measures } from './measures';

/** The page of the web target is a column of at most this width. */
export const MAX_WEB_WIDTH = 500;

/** The class of the device, and choices between two values by it. Taken once, at the start. */
export class LayoutHelper {
  readonly DIMENSIONS_WIDTH: number;
  readonly WEB_WIDTH: number;
  readonly W_WIDTH: number;
  readonly W_HEIGHT: number;

  readonly STATUSBAR_DEFAULT_HEIGHT = 20;
  readonly STATUSBAR_X_HEIGHT = 44;
  readonly STATUSBAR_IP12_HEIGHT = 47;
  readonly STATUSBAR_IP12MAX_HEIGHT = 47;
  readonly STATUSBAR_IP14PRO_HEIGHT = 49;

  readonly X_WIDTH = 375;
  readonly X_HEIGHT = 812;
  readonly XSMAX_WIDTH = 414;
  readonly XSMAX_HEIGHT = 896;
  readonly IP12_WIDTH = 390;
  readonly IP12_HEIGHT = 844;
  readonly IP12MAX_WIDTH = 428;
  readonly IP12MAX_HEIGHT = 926;
  readonly IP14PRO_WIDTH = 393;
  readonly IP14PRO_HEIGHT = 852;
  readonly IP14PROMAX_WIDTH = 430;
  readonly IP14PROMAX_HEIGHT = 932;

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

    const model = this.findIPhone();
    this.statusBarHeight = model?.statusBar ?? this.STATUSBAR_DEFAULT_HEIGHT;
    this.isIPhoneWithMonobrowVar = model?.kind === 'notch';
    this.isIPhoneWithDynamicIslandVar = model?.kind === 'island';
  }

  private findIPhone() {
    const { target, isPad, isTV } = this.device;
    if (target !== 'ios' || isPad || isTV) return undefined;
    const models = [
      ['notch', this.X_WIDTH, this.X_HEIGHT, this.STATUSBAR_X_HEIGHT],
      ['notch', this.XSMAX_WIDTH, this.XSMAX_HEIGHT, this.STATUSBAR_X_HEIGHT],
      ['notch', this.IP12_WIDTH, this.IP12_HEIGHT, this.STATUSBAR_IP12_HEIGHT],
      ['notch', this.IP12MAX_WIDTH, this.IP12MAX_HEIGHT, this.STATUSBAR_IP12MAX_HEIGHT],
      ['island', this.IP14PRO_WIDTH, this.IP14PRO_HEIGHT, this.STATUSBAR_IP14PRO_HEIGHT],
      ['island', this.IP14PROMAX_WIDTH, this.IP14PROMAX_HEIGHT, this.STATUSBAR_IP14PRO_HEIGHT],
    ] as const;
    const found = models.find(
      ([, width, height]) => width === this.W_WIDTH && height === this.W_HEIGHT,
    );
    return found && { kind: found[0], statusBar: found[3] };
  }

  /** `withoutAndroid`: 0 on Android. */
  getStatusBarHeight(withoutAndroid = false): number {
    const { target, androidStatusBarHeight } = this.device;
    if (target === 'ios') return this.statusBarHeight;
    return target === 'android' && !withoutAndroid ? androidStatusBarHeight() : 0;
  }

  /** The room that buttons at the bottom of a screen keep below them. */
  getSafeAreaBottomMargin = (): number => this.selectIphoneWithMonobrowOrDynamicIsland(40, 20);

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
