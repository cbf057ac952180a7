import { Text } from '@/components/UI/Text';

/** Only its address leads here. */
export const ContactUsScreen = () => <Text>Contact us Screen</Text>;
