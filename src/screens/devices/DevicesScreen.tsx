import { Text } from 'react-native';

export const DevicesScreen = () => <Text>DevicesScreen</Text>;
