import { BottomTabBar, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { View } from 'react-native';
import { inBrowser } from '@/platform/target';

/**
 * In the browser the tab bar comes before the pages in the document, so that the keyboard reaches
 * it without passing every row of a list. It is still rendered below them.
 */
export const TAB_BAR_POSITION = inBrowser ? 'top' : 'bottom';

/** React Native's types do not know `order`. */
const renderedLast: object = { order: 1 };

export function tabBar(props: BottomTabBarProps) {
  if (!inBrowser) return <BottomTabBar {...props} />;
  const atBottom = Object.entries(props.descriptors).map(([key, tab]) => [
    key,
    { ...tab, options: { ...tab.options, tabBarPosition: 'bottom' } },
  ]);
  return (
    <View style={renderedLast}>
      <BottomTabBar {...props} descriptors={Object.fromEntries(atBottom)} />
    </View>
  );
}
