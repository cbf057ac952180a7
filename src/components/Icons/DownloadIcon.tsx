/*
 * Draws an arrow that points down into an open tray.
 */
import { Icon, type IconProps } from './Icon';

export const DownloadIcon = (props: IconProps) => (
  <Icon {...props} lines="M12 4v11M7 10.5l5 5 5-5M4 16v1a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-1" />
);
