/** Screen readers choose their voice by it, and browsers the Chinese or Japanese form of a sign. */
export function setPageLanguage(code: string): void {
  document.documentElement.lang = code.replace(/[A-Z]+/, '-$&');
}
