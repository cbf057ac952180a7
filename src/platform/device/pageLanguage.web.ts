/**
 * Screen readers choose their voice by the page's language, and browsers choose between the Chinese and
 * the Japanese shape of a character.
 */
export function setPageLanguage(code: string): void {
  // "zhCN" becomes "zh-CN".
  document.documentElement.lang = code.replace(/[A-Z]+/, '-$&');
}
