import { Text } from 'react-native';

export const GetStartedScreen = () => <Text>GetStartedScreen</Text>;
