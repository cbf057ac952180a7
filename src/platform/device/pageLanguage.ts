/** Phones have no page whose language could be set. */
export function setPageLanguage(_code: string): void {}
