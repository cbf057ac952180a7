import { Text } from '@/components/UI/Text';

/** A placeholder page that only its URL opens. */
export const AccountVerificationScreen = () => <Text>Account verification Screen</Text>;
