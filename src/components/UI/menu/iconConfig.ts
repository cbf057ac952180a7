import type { ImageSource } from '../imageSource';

export const EIconTypes = { require: 'IMAGE_REQUIRE', system: 'IMAGE_SYSTEM' } as const;
export type EIconTypes = (typeof EIconTypes)[keyof typeof EIconTypes];

/** The iPhone's own symbols that menus use. */
export const iOSSymbols = {
  safari: { systemName: 'safari' },
  eye: { systemName: 'eye' },
  eyeSlash: { systemName: 'eye.slash' },
  checkmark: { systemName: 'checkmark' },
} as const;
export type SystemSymbol = (typeof iOSSymbols)[keyof typeof iOSSymbols];

/** The icon of a menu row on an iPhone: an image of the app or a symbol of the system. */
export interface IconConfig {
  type: EIconTypes;
  imageValue: ImageSource | SystemSymbol;
}

/** Returns undefined without an image, so that the row has no icon. */
export const getIconConfig = (
  type: EIconTypes,
  imageValue?: ImageSource | SystemSymbol | '' | null,
): IconConfig | undefined => (imageValue ? { type, imageValue } : undefined);
