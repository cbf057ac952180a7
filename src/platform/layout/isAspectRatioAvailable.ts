import { inBrowser } from '../target';

/** Returns whether the style `aspectRatio` has an effect. Safari ignores it up to version 14. */
export function isAspectRatioAvailable(userAgent = globalThis.navigator?.userAgent ?? ''): boolean {
  const safariVersion = /version\/(\d+).+?safari/i.exec(userAgent)?.[1];
  return !inBrowser || safariVersion === undefined || Number(safariVersion) > 14;
}
