import { Text } from 'react-native';

export const TokensScreen = () => <Text>TokensScreen</Text>;
