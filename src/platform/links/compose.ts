import { Linking } from 'react-native';
import { target } from '../target';

/** Each opens the phone's app with a draft, which the user sends. They fail where there is none. */
export interface Compose {
  /** The recipient is digits alone, or empty. */
  textMessage(recipient: string, text: string): Promise<void>;
  email(text: string): Promise<void>;
}

const beforeBody = target === 'ios' ? '&' : '?';

/** Untried on a device. */
export const compose: Compose = {
  textMessage: (recipient, text) =>
    Linking.openURL(`sms:${recipient}${beforeBody}body=${encodeURIComponent(text)}`),
  email: (text) => Linking.openURL(`mailto:?body=${encodeURIComponent(text)}`),
};
