import { isComputer } from './isComputer';

/** These elements handle Enter themselves. */
const controls =
  'a, button, textarea, select, [role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [role=option]';
// On a touch screen the key "Done" is an Enter as well. It closes the on-screen keyboard, and must not pay.
const handlesEnter = isComputer ? controls : `${controls}, input`;

function listen(type: 'keydown' | 'keypress', listener: (event: KeyboardEvent) => void) {
  document.addEventListener(type, listener);
  return () => document.removeEventListener(type, listener);
}

export const onEnterKey = (listener: () => void): (() => void) =>
  listen('keypress', ({ key, repeat, target }) => {
    const isHandled = target instanceof Element && target.closest(handlesEnter);
    // The repeats of a held key would submit what the first press has opened.
    if (key === 'Enter' && !repeat && !isHandled) listener();
  });

// With one of these modifiers a key is a command to the browser, such as Ctrl+0.
const isCommand = ({ ctrlKey, metaKey, altKey }: KeyboardEvent) => ctrlKey || metaKey || altKey;

export const onKeyPressed = (listener: (key: string) => void): (() => void) =>
  listen('keydown', (event) => {
    if (!isCommand(event) && !event.repeat) listener(event.key);
  });
