const isInReach = (element: Element) =>
  element.isConnected && !element.closest('[inert], [aria-hidden=true]');

/** Browsers drop the focus when its element is removed or disabled. This gives it to the page in front. */
export function keepFocus(): () => void {
  let last: HTMLElement | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function rescue() {
    if (document.activeElement !== document.body) return;
    const all = document.querySelectorAll<HTMLElement>('[data-page], [role=dialog]');
    const front = [...all].filter(isInReach).at(-1);
    const place = last && front?.contains(last) && isInReach(last) ? last : front;
    place?.focus({ preventScroll: true });
  }
  // Pages and sheets that know a better element for the focus come first.
  function later(action: () => void) {
    clearTimeout(timer);
    timer = setTimeout(action, 50);
  }
  const entered = ({ target }: FocusEvent) => {
    if (target instanceof HTMLElement) last = target;
  };
  const left = () =>
    later(() => {
      if (document.activeElement !== document.body) return;
      // If the element is still there, the user has taken the focus away on purpose.
      if (last && isInReach(last)) last = undefined;
      else rescue();
    });

  const observer = new MutationObserver((changes) => {
    if (changes.some(({ attributeName }) => attributeName === 'inert')) later(rescue);
    // A button is often disabled while its action runs. `aria-disabled` stays, and it takes no press.
    const isHeld = document.activeElement === last || document.activeElement === document.body;
    if (isHeld && last instanceof HTMLButtonElement && last.disabled) {
      last.disabled = false;
      last.focus({ preventScroll: true });
    }
  });
  observer.observe(document.body, { subtree: true, attributeFilter: ['disabled', 'inert'] });
  document.addEventListener('focusin', entered);
  document.addEventListener('focusout', left);
  return () => {
    clearTimeout(timer);
    observer.disconnect();
    document.removeEventListener('focusin', entered);
    document.removeEventListener('focusout', left);
  };
}
