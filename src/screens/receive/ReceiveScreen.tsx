import { Text } from 'react-native';

export const ReceiveScreen = () => <Text>ReceiveScreen</Text>;
