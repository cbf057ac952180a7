/*
 * Draws a diagonal cross with a path that callers cannot replace.
 */
import { Icon, type IconProps } from './Icon';

export const CrossIcon = (props: IconProps) => <Icon {...props} lines="M6 6l12 12M18 6 6 18" />;
