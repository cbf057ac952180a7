/** What does something of its own on Enter. */
const takesEnter =
  'a, button, textarea, select, [role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [role=option]';

function listen(type: 'keypress' | 'keyup', listener: (event: KeyboardEvent) => void) {
  document.addEventListener(type, listener);
  return () => document.removeEventListener(type, listener);
}

export const onEnterKey = (listener: () => void): (() => void) =>
  listen('keypress', ({ key, repeat, target }) => {
    const isTaken = target instanceof Element && target.closest(takesEnter);
    // A key that is held down must not go on to what the first press has opened.
    if (key === 'Enter' && !repeat && !isTaken) listener();
  });

export const onKeyReleased = (listener: (key: string) => void): (() => void) =>
  listen('keyup', ({ key, ctrlKey, metaKey, altKey }) => {
    // Together with these a key is a command to the browser, such as Ctrl+0.
    if (!ctrlKey && !metaKey && !altKey) listener(key);
  });
