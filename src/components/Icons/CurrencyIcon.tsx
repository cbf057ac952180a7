/*
 * Draws a dollar sign inside a ring, with short strokes above and below the S.
 */
import { Icon, type IconProps } from './Icon';

export const CurrencyIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM14.8 10c-.3-1-1.3-1.6-2.8-1.6-1.7 0-2.8.7-2.8 1.8 0 2.6 5.6 1 5.6 3.6 0 1.1-1.1 1.8-2.8 1.8-1.5 0-2.5-.6-2.8-1.6M12 6.7v1.7M12 15.6v1.7"
  />
);
