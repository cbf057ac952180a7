// Several flows share these patterns, so that all of them accept the same input. Those with the flag
// "g" are only for replacing, because their `test` remembers where it stopped.

/** Matches a Norvix account name as people type it: with capitals too, which names on the chain never have. */
export const nvxActorRegex = /^[a-zA-Z12345.]{1,12}$/;
/** Finds characters that a new account's name must not contain. */
export const nonLowerAlphanumericRegex = /[^a-z1-5]+/;
export const onlyDigitsRegex = /^[0-9]+$/;
export const nonDigitRegex = /[^0-9]/g;

/** Matches a signing link. */
export const PSRUriRegex = /^norvix:[a-zA-Z0-9_-]+$/;
/** Matches a link that opens the portfolio page. */
export const portfolioLingRegex = /^(?:norvix:\/\/)portfolio(?:[/?#]|$)/i;
export const walletConnectProtocolRegex = /^wc:/;
export const anyURLRegex = /^https?:\/\//;

export const tavroXAddressRegex = /^X-tavro[0-9a-z]+$/;
export const ethAddressRegex = /^0x[0-9a-fA-F]{40}$/;

export const whitespaceLineBreaksRegex = /\r\n|\s/g;
/** Matches the dots before a text, or those behind it if there are none before. */
export const trailingDotsRegex = /^[.…]+|[.…]+$/;

export const leadingZerosRegex = /^0+/;
export const trailingZerosRegex = /0+$/;
/** Trims a decimal string when it is replaced by its first group: 1.2300 to 1.23, 1.000 and "1." to 1. */
export const decimalTrailingZerosRegex = /(\.\d*?[1-9])0+$|\.0*$/;

export const hexPrefixRegex = /^0x/;
export const hexExclusionRegex = /[^0-9a-f]/gi;
/** Matches a string in padded base64, even an empty one. */
export const base64Regex = /^(?:[A-Za-z0-9+/]{4})*(?:[A-Za-z0-9+/]{2}==|[A-Za-z0-9+/]{3}=)?$/;
