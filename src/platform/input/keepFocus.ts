const isReachable = (element: Element) =>
  element.isConnected && !element.closest('[inert], [aria-hidden=true]');

/**
 * Browsers drop the focus when the focused element is removed or disabled. Until the returned function
 * is called, the page or sheet in front gets the focus instead.
 */
export function keepFocus(): () => void {
  let last: HTMLElement | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function restoreFocus() {
    if (document.activeElement !== document.body) return;
    const pages = document.querySelectorAll<HTMLElement>('[data-page], [role=dialog]');
    const front = [...pages].filter(isReachable).at(-1);
    const target = last && front?.contains(last) && isReachable(last) ? last : front;
    target?.focus({ preventScroll: true });
  }
  // The delay lets pages and sheets move the focus first, since they may know a better element.
  function schedule(action: () => void) {
    clearTimeout(timer);
    timer = setTimeout(action, 50);
  }
  const onFocusIn = ({ target }: FocusEvent) => {
    if (target instanceof HTMLElement) last = target;
  };
  const onFocusOut = () =>
    schedule(() => {
      if (document.activeElement !== document.body) return;
      // If the element is still there, the user has taken the focus away on purpose.
      if (last && isReachable(last)) last = undefined;
      else restoreFocus();
    });

  const observer = new MutationObserver((changes) => {
    // What a sheet covers becomes inert, and loses the focus.
    if (changes.some(({ attributeName }) => attributeName === 'inert')) schedule(restoreFocus);
    // A button is often disabled while its action runs, and would lose the focus. Without the attribute
    // `disabled` it keeps the focus. It still ignores presses, since `aria-disabled` stays.
    const hadFocus = document.activeElement === last || document.activeElement === document.body;
    if (hadFocus && last instanceof HTMLButtonElement && last.disabled) {
      last.disabled = false;
      last.focus({ preventScroll: true });
    }
  });
  observer.observe(document.body, { subtree: true, attributeFilter: ['disabled', 'inert'] });
  document.addEventListener('focusin', onFocusIn);
  document.addEventListener('focusout', onFocusOut);
  return () => {
    clearTimeout(timer);
    observer.disconnect();
    document.removeEventListener('focusin', onFocusIn);
    document.removeEventListener('focusout', onFocusOut);
  };
}
