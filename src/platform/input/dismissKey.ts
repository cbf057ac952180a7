import { onBackButton } from './backButton';

/**
 * Listens to the key that closes what was opened last: Android's back button, a keyboard's Escape.
 * The handler gives true if it has dealt with the press; otherwise the next older one is asked.
 */
export const onDismissKey: (handler: () => boolean) => () => void = onBackButton;
