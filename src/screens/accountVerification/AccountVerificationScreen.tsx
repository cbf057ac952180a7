import { Text } from '@/components/UI/Text';

/** Only its address leads here. */
export const AccountVerificationScreen = () => <Text>Account verification Screen</Text>;
