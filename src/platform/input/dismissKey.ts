import { onBackButton } from './backButton';

/**
 * Listens to the key that closes what was opened last: Android's back button, or Escape on a
 * keyboard. A handler returns true if it has handled the press; otherwise the next older one is called.
 */
export const onDismissKey: (handler: () => boolean) => () => void = onBackButton;
