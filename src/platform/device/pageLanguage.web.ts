/** Screen readers choose their voice by this, and browsers the Chinese or Japanese shape of a character. */
export function setPageLanguage(code: string): void {
  document.documentElement.lang = code.replace(/[A-Z]+/, '-$&');
}
