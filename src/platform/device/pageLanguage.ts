/** A phone has no page. */
export function setPageLanguage(_code: string): void {}
