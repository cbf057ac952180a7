import { openBrowserAsync, WebBrowserPresentationStyle } from 'expo-web-browser';
import { Linking } from 'react-native';
import { refuseUnsafeLink } from './unsafeLinks';

export interface Links {
  /** Lets the system open the URL in the app that handles it. */
  open(url: string): Promise<void>;
  /**
   * Shows the page in a browser inside the app, or does the same as `open` if there is none.
   * With `asSheet` an iPhone shows it as a sheet that slides up, with white bars.
   */
  openInApp(url: string, options?: { asSheet?: boolean }): Promise<void>;
  /** Returns the link that started the app, or null. */
  launchLink(): Promise<string | null>;
  /** Reports links that reach the running app, until the returned function is called. */
  onLink(listener: (url: string) => void): () => void;
}

const sheet = {
  presentationStyle: WebBrowserPresentationStyle.FORM_SHEET,
  dismissButtonStyle: 'done',
  toolbarColor: '#ffffff',
  controlsColor: '#000000',
  showTitle: false,
  enableBarCollapsing: false,
  showInRecents: true,
} as const;

/** In-app pages and links that start the app have not been tried on a device. */
export const links: Links = {
  async open(url) {
    refuseUnsafeLink(url);
    await Linking.openURL(url);
  },
  async openInApp(url, { asSheet = false } = {}) {
    refuseUnsafeLink(url);
    try {
      await openBrowserAsync(url, asSheet ? sheet : {});
    } catch {
      await Linking.openURL(url);
    }
  },
  launchLink: () => Linking.getInitialURL(),
  onLink(listener) {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
