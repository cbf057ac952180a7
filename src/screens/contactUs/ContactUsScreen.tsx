import { Text } from 'react-native';

/** Only its address leads here so far. */
export const ContactUsScreen = () => <Text>Contact us Screen</Text>;
