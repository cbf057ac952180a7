/*
 * Draws an outlined page with a folded corner and three text lines.
 */
import { Icon } from './Icon';

export const DocumentOutlineIcon = () => (
  <Icon
    strokeWidth={1.25}
    lines="M14 3.5H7.5a2.5 2.5 0 0 0-2.5 2.5v12a2.5 2.5 0 0 0 2.5 2.5h9a2.5 2.5 0 0 0 2.5-2.5V8.5ZM14 3.5v5h5M8.5 12h7M8.5 14.5h7M8.5 17h4"
  />
);
