// The patterns that several flows share, so that all of them accept the same texts. Those with the
// flag "g" are for replacing only: their `test` remembers where it stopped.

/** A Norvix account name as people type it: capitals are let in here, never before signing. */
export const nvxActorRegex = /^[a-zA-Z12345.]{1,12}$/;
/** Finds what a new account's name may not hold. */
export const nonLowerAlphanumericRegex = /[^a-z1-5]+/;
export const onlyDigitsRegex = /^[0-9]+$/;
export const nonDigitRegex = /[^0-9]/g;

export const PSRUriRegex = /^norvix:[a-zA-Z0-9_-]+$/;
export const portfolioLingRegex = /^(?:norvix:\/\/)portfolio(?:[/?#]|$)/i;
export const walletConnectProtocolRegex = /^wc:/;
export const anyURLRegex = /^https?:\/\//;

export const tavroXAddressRegex = /^X-tavro[0-9a-z]+$/;
export const ethAddressRegex = /^0x[0-9a-fA-F]{40}$/;

export const whitespaceLineBreaksRegex = /\r\n|\s/g;
/** The dots before a text, or those behind it when there are none before. */
export const trailingDotsRegex = /^[.…]+|[.…]+$/;

export const leadingZerosRegex = /^0+/;
export const trailingZerosRegex = /0+$/;
/** Replaced by its first group, trims a decimal text: 1.2300 to 1.23, 1.000 and "1." to 1. */
export const decimalTrailingZerosRegex = /(\.\d*?[1-9])0+$|\.0*$/;

export const hexPrefixRegex = /^0x/;
export const hexExclusionRegex = /[^0-9a-f]/gi;
/** A whole text in padded base64, the empty one too. */
export const base64Regex = /^(?:[A-Za-z0-9+/]{4})*(?:[A-Za-z0-9+/]{2}==|[A-Za-z0-9+/]{3}=)?$/;
