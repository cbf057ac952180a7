import { Text } from 'react-native';

export const WelcomeBackScreen = () => <Text>WelcomeBackScreen</Text>;
