// The navigators' own is an Animated.View, for tabs that fade or shift. Ours do neither.
import { useTheme } from '@react-navigation/native';
import { View } from 'react-native';

export function Background({ style, ...props }) {
  const backgroundColor = useTheme().colors.background;
  return <View {...props} style={[{ flex: 1, backgroundColor }, style]} />;
}
