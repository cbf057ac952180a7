import { Keyboard } from 'react-native';
import { isComputer } from './isComputer';

interface Press {
  key?: string;
  target: EventTarget;
  currentTarget: EventTarget;
  preventDefault(): void;
}

export const pressableProps = {
  // As on phones, a press leaves the focus where it is: the next Enter submits the page, and does not
  // press the clicked button again.
  onMouseDown: (press: Press) => press.preventDefault(),

  // React Native for the web lets Space press a `button`, but not a `div`, such as a checkbox.
  onKeyDown(press: Press) {
    const { key, target, currentTarget } = press;
    if (key !== ' ' || target !== currentTarget || !(target instanceof HTMLDivElement)) return;
    press.preventDefault();
    target.click();
  },
};

export const openOnEnter = (open: () => void) => ({
  onKeyDown(press: Press & { stopPropagation(): void }) {
    if (press.key !== 'Enter') return;
    // Otherwise a row around the link would handle the press as well.
    press.stopPropagation();
    open();
  },
});

/** The style for this attribute is in public/index.html. */
export const wideFocusRing = { dataSet: { frame: 'wide' } };

// On a touch screen a submitted field gives up the focus, which closes the on-screen keyboard.
export const keepFocusOnSubmit = isComputer ? { blurOnSubmit: false } : {};

export function dismissScreenKeyboard(): void {
  if (!isComputer) Keyboard.dismiss();
}

export const submitOnEnter = (submit: () => void): object => ({
  onKeyPress(press: Press & { nativeEvent: KeyboardEvent }) {
    if (!isComputer || press.key !== 'Enter' || press.nativeEvent.isComposing) return;
    press.preventDefault();
    submit();
  },
});

export const isSecondClick = ({ nativeEvent }: { nativeEvent: object }): boolean =>
  nativeEvent instanceof MouseEvent && nativeEvent.detail > 1;
