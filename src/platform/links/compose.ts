import { Linking } from 'react-native';
import { target } from '../target';

/** Each method opens the phone's message or mail app with a draft. It fails if there is no such app. */
export interface Compose {
  /** `recipient` is a phone number, or empty. */
  textMessage(recipient: string, text: string): Promise<void>;
  email(text: string): Promise<void>;
}

// iPhones expect `sms:NUMBER&body=TEXT`, without a question mark.
const bodySeparator = target === 'ios' ? '&' : '?';

/** This has not been tried on a device. */
export const compose: Compose = {
  textMessage: (recipient, text) =>
    Linking.openURL(`sms:${recipient}${bodySeparator}body=${encodeURIComponent(text)}`),
  email: (text) => Linking.openURL(`mailto:?body=${encodeURIComponent(text)}`),
};
