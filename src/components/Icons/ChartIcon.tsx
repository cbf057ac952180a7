/*
 * Draws two axes and a rising line as a tab icon.
 */
import { TabIcon, type TabIconProps } from './TabIcon';

export const ChartIcon = (props: TabIconProps) => (
  <TabIcon {...props} lines="M4 4v13a3 3 0 0 0 3 3h13M8.5 14.5l3.5-4 3 2.5 5-6" />
);
