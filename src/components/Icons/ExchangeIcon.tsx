/*
 * Draws two arrows that follow each other around a 16-unit box.
 */
import { Icon, type IconProps } from './Icon';

export const ExchangeIcon = (props: IconProps) => (
  <Icon
    {...props}
    viewBox="0 0 16 16"
    lines="M2.3 7.2A5.75 5.75 0 0 1 13.4 6M13.7 2.3V6H10M13.7 8.8A5.75 5.75 0 0 1 2.6 10M2.3 13.7V10H6"
  />
);
