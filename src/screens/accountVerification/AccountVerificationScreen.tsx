import { Text } from 'react-native';

/** Only its address leads here so far. */
export const AccountVerificationScreen = () => <Text>Account verification Screen</Text>;
