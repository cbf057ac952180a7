import { Text } from 'react-native';

export const CurrencyScreen = () => <Text>CurrencyScreen</Text>;
