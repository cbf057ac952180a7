import { Text } from 'react-native';

export const NetworkScreen = () => <Text>NetworkScreen</Text>;
