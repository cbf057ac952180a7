// The navigators' own background is an Animated.View for tabs that fade or shift. The wallet's tabs do
// neither, so the browser build uses a plain view.
import { useTheme } from '@react-navigation/native';
import { View } from 'react-native';

export function Background({ style, ...props }) {
  const backgroundColor = useTheme().colors.background;
  return <View {...props} style={[{ flex: 1, backgroundColor }, style]} />;
}
