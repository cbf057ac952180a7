import { simulatedPhone } from '../simulatedPhone';
import type { Share } from './share';

export const shareInBrowser: Share = async ({ url, message }) => {
  if (!navigator.canShare?.({ text: message, url })) return false;
  try {
    // Some apps use only the title, such as for the subject of a mail, and others only the text.
    await navigator.share({ title: message, text: message, url });
  } catch (error) {
    // The user has closed the sheet without a choice, which is not a failure.
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error;
  }
  return true;
};

export const share: Share = simulatedPhone?.share ?? shareInBrowser;
