import { Text, View } from 'react-native';

export function App() {
  return (
    <View testID="SplashScreen-Wrapper">
      <Text>Tolvane</Text>
    </View>
  );
}
