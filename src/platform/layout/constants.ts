import { MetricsSizes } from '@/theme/theme';
import { type LayoutHelper, layoutHelper } from './layoutHelper';
import { type Measures, measures } from './measures';
import { heightBelowStatusBar } from './windowHeight';

/** How far a sheet must be dragged down to close when it is released. */
export const THRESHOLD = 50;

/** Computes all sizes that depend on the device. */
export function layoutConstants(device: Measures, helper: LayoutHelper) {
  const { target, insets } = device;
  const { DIMENSIONS_WIDTH, W_WIDTH, W_HEIGHT } = helper;
  const STATUSBAR_HEIGHT = helper.getStatusBarHeight();

  const HEADER_MIN_HEIGHT = device.headerHeight({ width: W_WIDTH, height: W_HEIGHT }, insets.top);
  const TEMPLATE_DETAILS_BACKGROUND_HEIGHT = (W_HEIGHT / 3) * 2;

  const transfersHeightOnIPhone = helper.selectSmallScreenWidth(180, 130);
  const transfersHeightOnIOS = helper.isIPad() ? 180 : transfersHeightOnIPhone;
  const transfersHeight = target === 'web' ? 200 : helper.selectIOS(transfersHeightOnIOS, 180);
  const TRANSFERS_HEADER_MAX_HEIGHT =
    helper.getFontScaleIndex() * transfersHeight + HEADER_MIN_HEIGHT;

  const HEADER_CONTEXT_MENU_HEIGHT = 45;
  const TITLE_MARGIN_TOP_OFFSET = MetricsSizes.regular;
  const WALLET_HEADER_MARGIN_TOP = helper.selectIOS(
    helper.isIPhoneWithMonobrow() ? MetricsSizes.small : MetricsSizes.regular,
    MetricsSizes.large,
  );
  // With an iPhone's largest text sizes the header would fill the screen, and nobody would see the tokens below it.
  const walletHeaderScale = Math.min(1.5, helper.getFontScaleIndex());
  // The low status bar of a small iPhone fits into the usual height.
  const hasLowStatusBar = target === 'ios' && helper.isSmallScreen;
  const WALLET_HEADER_HEIGHT = (265 + (hasLowStatusBar ? 0 : insets.top)) * walletHeaderScale;
  const WALLET_MAX_SCROLL_DISTANCE = WALLET_HEADER_HEIGHT - HEADER_MIN_HEIGHT;
  const WALLET_HEADER_PADDING_TOP =
    STATUSBAR_HEIGHT + helper.selectIOS(MetricsSizes.small + 2, MetricsSizes.medium);

  return {
    TOP_INSET: insets.top,
    BOTTOM_INSET: insets.bottom,
    DIMENSIONS_WIDTH,
    W_WIDTH,
    W_HEIGHT,
    STATUSBAR_HEIGHT,
    W_HEIGHT_NO_STATUS_BAR: heightBelowStatusBar(device, STATUSBAR_HEIGHT),
    TAB_BAR_HEIGHT: helper.selectIphoneWithMonobrowOrDynamicIsland(49, 49 + MetricsSizes.medium),
    HEADER_MIN_HEIGHT,

    CIRCLE_IMAGE_SIZE: 90,
    CIRCLE_IMAGE_TOP_PADDING: Math.max(insets.top, MetricsSizes.medium),
    TEMPLATE_DETAILS_TOP_PADDING: HEADER_MIN_HEIGHT,
    TEMPLATE_DETAILS_BACKGROUND_HEIGHT,
    TEMPLATE_DETAILS_IMAGE_HEIGHT: TEMPLATE_DETAILS_BACKGROUND_HEIGHT - HEADER_MIN_HEIGHT,
    TEMPLATE_DETAILS_IMAGE_BOTTOM_MARGIN: 40,
    TEMPLATE_DETAILS_HEADER_HEIGHT: helper.selectIOS(230, 290),

    TRANSFERS_HEADER_MAX_HEIGHT,
    TRANSFERS_HEADER_SCROLL_DISTANCE: TRANSFERS_HEADER_MAX_HEIGHT - HEADER_MIN_HEIGHT,
    TRANSFERS_HEADER_HEIGHT: helper.calculateResponsiveSize(
      transfersHeight,
      // On Android this header is below the status bar.
      transfersHeight + helper.selectIOS(insets.top, 0),
    ),

    HEADER_CONTEXT_MENU_HEIGHT,
    TITLE_MARGIN_TOP_OFFSET,
    WALLET_HEADER_MARGIN_TOP,
    WALLET_HEADER_HEIGHT,
    WALLET_MAX_SCROLL_DISTANCE,
    WALLET_HEADER_MOVE_DISTANCE:
      WALLET_MAX_SCROLL_DISTANCE -
      WALLET_HEADER_MARGIN_TOP -
      HEADER_CONTEXT_MENU_HEIGHT -
      TITLE_MARGIN_TOP_OFFSET +
      (target === 'web' ? MetricsSizes.tiny : 0),
    WALLET_HEADER_PADDING_TOP,
    WALLET_LOADER_MOVE_DISTANCE: WALLET_MAX_SCROLL_DISTANCE + WALLET_HEADER_PADDING_TOP,

    NEW_TERMS_MODAL_MAX_HEIGHT: 400,
  };
}

export const {
  TOP_INSET,
  BOTTOM_INSET,
  DIMENSIONS_WIDTH,
  W_WIDTH,
  W_HEIGHT,
  STATUSBAR_HEIGHT,
  W_HEIGHT_NO_STATUS_BAR,
  TAB_BAR_HEIGHT,
  HEADER_MIN_HEIGHT,
  CIRCLE_IMAGE_SIZE,
  CIRCLE_IMAGE_TOP_PADDING,
  TEMPLATE_DETAILS_TOP_PADDING,
  TEMPLATE_DETAILS_BACKGROUND_HEIGHT,
  TEMPLATE_DETAILS_IMAGE_HEIGHT,
  TEMPLATE_DETAILS_IMAGE_BOTTOM_MARGIN,
  TEMPLATE_DETAILS_HEADER_HEIGHT,
  TRANSFERS_HEADER_MAX_HEIGHT,
  TRANSFERS_HEADER_SCROLL_DISTANCE,
  TRANSFERS_HEADER_HEIGHT,
  HEADER_CONTEXT_MENU_HEIGHT,
  TITLE_MARGIN_TOP_OFFSET,
  WALLET_HEADER_MARGIN_TOP,
  WALLET_HEADER_HEIGHT,
  WALLET_MAX_SCROLL_DISTANCE,
  WALLET_HEADER_MOVE_DISTANCE,
  WALLET_HEADER_PADDING_TOP,
  WALLET_LOADER_MOVE_DISTANCE,
  NEW_TERMS_MODAL_MAX_HEIGHT,
} = layoutConstants(measures, layoutHelper);
