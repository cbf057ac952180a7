// ©, ® and ™ are pictures only when a variation selector says so. Joiners and selectors belong to
// the picture before them; elsewhere some scripts need them.
const EMOJI =
  /(?:[\d#*]\uFE0F?\u20E3|(?![©®™](?!\uFE0F))[\p{Extended_Pictographic}\p{Emoji_Presentation}])[\uFE0E\uFE0F\u{E0020}-\u{E007F}]*\u200D?/gu;

/** The text without its emoji; everything else stays. */
export const stripEmojis = (text: string): string => text.replace(EMOJI, '');
