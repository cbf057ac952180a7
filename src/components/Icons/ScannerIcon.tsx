import { TabIcon, type TabIconProps } from './TabIcon';

export const ScannerIcon = (props: TabIconProps) => (
  <TabIcon
    {...props}
    lines="M3.5 8.5v-2a3 3 0 0 1 3-3h2M15.5 3.5h2a3 3 0 0 1 3 3v2M20.5 15.5v2a3 3 0 0 1-3 3h-2M8.5 20.5h-2a3 3 0 0 1-3-3v-2M7 12h10"
  />
);
