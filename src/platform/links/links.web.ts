import { Linking } from 'react-native';
import { simulated } from '../simulated';
import type { Links } from './links';
import { refuseUnsafeLink } from './unsafeLinks';

async function open(url: string): Promise<void> {
  refuseUnsafeLink(url);
  await Linking.openURL(url);
}

export const links: Links = {
  open,
  openInApp: open,
  launchLink: async () => simulated?.links.launchLink ?? null,
  onLink: (listener) => simulated?.links.onLink(listener) ?? (() => {}),
};
