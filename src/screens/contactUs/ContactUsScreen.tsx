import { Text } from '@/components/UI/Text';

/** A placeholder page that only its URL opens. */
export const ContactUsScreen = () => <Text>Contact us Screen</Text>;
