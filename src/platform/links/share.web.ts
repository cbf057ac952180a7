import { simulatedPhone } from '../simulatedPhone';
import type { Share } from './share';

export const shareInBrowser: Share = async ({ url, message }) => {
  if (!navigator.canShare?.({ text: message, url })) return false;
  try {
    await navigator.share({ title: message, url });
  } catch (error) {
    // The user has closed the sheet without a choice, which is not a failure.
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error;
  }
  return true;
};

export const share: Share = simulatedPhone?.share ?? shareInBrowser;
