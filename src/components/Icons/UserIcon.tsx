import { TabIcon, type TabIconProps } from './TabIcon';

export const UserIcon = (props: TabIconProps) => (
  <TabIcon
    {...props}
    lines="M8 7.8a4 4 0 1 0 8 0a4 4 0 1 0-8 0ZM4.5 20.5c.6-4 3.5-6 7.5-6s6.9 2 7.5 6"
  />
);
