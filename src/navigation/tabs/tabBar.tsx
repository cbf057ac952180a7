import { BottomTabBar, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { View } from 'react-native';
import { inBrowser } from '@/platform/target';

/**
 * In the browser the tab bar comes before the pages in the document, so that the Tab key reaches it
 * without passing every row of a list. It is still shown below them.
 */
export const TAB_BAR_POSITION = inBrowser ? 'top' : 'bottom';

/** React Native's types do not know `order`. */
const shownBelowPages: object = { order: 1 };

export function tabBar(props: BottomTabBarProps) {
  if (!inBrowser) return <BottomTabBar {...props} />;
  // The library also styles the bar by `tabBarPosition`, so the bar gets the position at which it is shown.
  const descriptorsAtBottom = Object.entries(props.descriptors).map(([key, tab]) => [
    key,
    { ...tab, options: { ...tab.options, tabBarPosition: 'bottom' } },
  ]);
  return (
    <View style={shownBelowPages}>
      <BottomTabBar {...props} descriptors={Object.fromEntries(descriptorsAtBottom)} />
    </View>
  );
}
