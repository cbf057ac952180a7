/** Control characters but the line break, and all that changes the direction of writing. */
const INVISIBLE = /(?!\n)[\p{Cc}\u061c\u200b\u200e\u200f\u2028-\u202e\u2066-\u2069]/gu;

/** A stranger's text, in which nothing can hide or turn around what stands beside it. */
export const visibleText = (text: string): string => text.replace(INVISIBLE, '\ufffd');
