import { Text } from 'react-native';

export const WalletScreen = () => <Text>WalletScreen</Text>;
