import { Icon, type IconProps } from './Icon';

export interface TabIconProps extends IconProps {
  /** Only the tab bar sets this: the icon of the open tab gets a line below it. */
  isActive?: boolean;
}

/** An icon that is also used in the tab bar, where it leaves space for the line of the open tab. */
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
      viewBox={isActive === undefined ? '0 0 24 24' : '1 1 22 34'}
      lines={isActive ? `${lines}M2 33h20` : lines}
    />
  );
}
