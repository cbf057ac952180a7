import type { PreviewControls } from './controls';

const ID = 'preview-phone-buttons';

/** Adds buttons beside the phone, if the page runs inside the phone frame of scripts/phone.html. */
export function showButtons(target: 'android' | 'ios', controls: PreviewControls): void {
  if (window.parent === window) return;
  const page = window.parent.document;
  const column = page.createElement('div');
  column.id = ID;
  column.style.cssText =
    'position:fixed;left:calc(50% + 250px);top:50%;transform:translateY(-50%);display:grid;gap:8px';

  const add = (text: string, press: () => void) => {
    const button = page.createElement('button');
    button.textContent = text;
    button.style.cssText =
      'padding:10px 16px;border:0;border-radius:10px;background:#fff;color:#17181b;font:14px system-ui,sans-serif;text-align:left;cursor:pointer';
    button.addEventListener('click', press);
    column.append(button);
  };
  if (target === 'android') add('Back', controls.pressBack);
  add('Open a link …', () => {
    const url = window.prompt('Which link?');
    if (url) controls.openLink(url);
  });
  add('Show a QR code …', () => {
    const text = window.prompt('What does the code say?');
    if (text) controls.showCode(text);
  });
  add('Phone settings', controls.openSettings);

  // A restart of the app leaves the old buttons in the surrounding page.
  page.getElementById(ID)?.remove();
  page.body.append(column);
}
