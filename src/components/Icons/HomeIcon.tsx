import { TabIcon, type TabIconProps } from './TabIcon';

export const HomeIcon = (props: TabIconProps) => (
  <TabIcon
    {...props}
    lines="M11.05 3.79A1.5 1.5 0 0 1 12.95 3.79L19.77 9.4A2 2 0 0 1 20.5 10.94L20.5 17.5A3 3 0 0 1 17.5 20.5L6.5 20.5A3 3 0 0 1 3.5 17.5L3.5 10.94A2 2 0 0 1 4.23 9.4ZM9.5 16h5"
  />
);
