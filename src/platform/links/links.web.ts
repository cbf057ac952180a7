import { Linking } from 'react-native';
import { simulatedPhone } from '../simulatedPhone';
import type { Links } from './links';
import { refuseUnsafeLink } from './unsafeLinks';

async function open(url: string): Promise<void> {
  refuseUnsafeLink(url);
  await Linking.openURL(url);
}

export const links: Links = {
  open,
  openInApp: open,
  launchLink: async () => simulatedPhone?.links.launchLink ?? null,
  onLink: (listener) => simulatedPhone?.links.onLink(listener) ?? (() => {}),
};
