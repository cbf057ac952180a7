import { Text } from 'react-native';

export const StartScreen = () => <Text>StartScreen</Text>;
