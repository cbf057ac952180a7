import { onBackButton } from './backButton';

const handlers: (() => boolean)[] = [];

// Text fields stop their key events, so this listener runs in the capture phase, before they do.
const options = { capture: true };

function onKeyDown(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing) return;
  // This press belongs to a dialog of the simulated phone, which lies above the app.
  if (event.target instanceof Element && event.target.closest('dialog')) return;
  if ([...handlers].reverse().some((handler) => handler())) event.preventDefault();
}

export function onDismissKey(handler: () => boolean): () => void {
  if (handlers.length === 0) window.addEventListener('keydown', onKeyDown, options);
  handlers.push(handler);
  const stopBackButton = onBackButton(handler);
  return () => {
    stopBackButton();
    handlers.splice(handlers.lastIndexOf(handler), 1);
    if (handlers.length === 0) window.removeEventListener('keydown', onKeyDown, options);
  };
}
