import { Text } from '@/components/UI/Text';

/** Only its address leads here so far. */
export const AccountVerificationScreen = () => <Text>Account verification Screen</Text>;
