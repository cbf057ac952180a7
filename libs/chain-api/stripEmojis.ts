// The characters ©, ® and ™ are emoji only with a variation selector. Joiners and selectors are removed only
// after an emoji, because the words of some languages contain them.
const EMOJI =
  /(?:[\d#*]\uFE0F?\u20E3|(?![©®™](?!\uFE0F))[\p{Extended_Pictographic}\p{Emoji_Presentation}])[\uFE0E\uFE0F\u{E0020}-\u{E007F}]*\u200D?/gu;

/** Returns the text without its emoji. */
export const stripEmojis = (text: string): string => text.replace(EMOJI, '');
