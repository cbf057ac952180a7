import { Icon, type IconProps } from './Icon';

export interface TabIconProps extends IconProps {
  /** Given by the tab bar alone: true for the tab that is open, which gets a line below it. */
  isActive?: boolean;
}

/** An icon that also stands in the tab bar. There it keeps room for the line of the open tab. */
export function TabIcon({
  isActive,
  size = 30,
  lines,
  ...props
}: TabIconProps & { lines: string }) {
  return (
    <Icon
      {...props}
      size={size}
      box={isActive === undefined ? '0 0 24 24' : '1 1 22 34'}
      lines={isActive ? `${lines}M2 33h20` : lines}
    />
  );
}
