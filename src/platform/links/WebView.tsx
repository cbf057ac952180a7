import { type Ref, useImperativeHandle, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';

export interface WebViewHandle {
  /** Is lost while the view shows a page of another origin than its own. */
  postMessage(text: string): void;
  reload(): void;
  goBack(): void;
  goForward(): void;
}

export interface WebViewMessage {
  data: unknown;
  /** Of the page or frame that has sent it. */
  origin?: string;
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  source: { uri: string };
  /** Of the page that the view is for. */
  origin: string;
  /** Runs in every page before its own content. */
  injectedJavaScriptBeforeContentLoaded?: string;
  onLoadStart?: () => void;
  /** From 0 to 1. */
  onLoadProgress?: (event: { progress: number }) => void;
  onLoadEnd?: () => void;
  onMessage?: (event: WebViewMessage) => void;
  /** Whether a page or frame may load. Without it, only those of `origin` may. */
  onShouldStartLoadWithRequest?: (request: { url: string }) => boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** What is missing from this list is not refused, but handed to the system to open. */
const EVERY_ORIGIN = ['*'];

/** "null" where there is none, as browsers say: it equals no site's. */
const originOf = (url: string) => (URL.canParse(url) ? new URL(url).origin : 'null');

/** The native view's own `postMessage` tells whatever page it shows by then. */
const postingScript = (text: string, origin: string) =>
  `if (location.origin === ${JSON.stringify(origin)}) {
  window.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }));
}
true;`;

export function WebView({ ref, origin, onLoadProgress, onMessage, ...props }: WebViewProps) {
  const view = useRef<NativeWebView>(null);
  useImperativeHandle(
    ref,
    () => ({
      ...(view.current as WebViewHandle),
      postMessage: (text) => view.current?.injectJavaScript(postingScript(text, origin)),
    }),
    [origin],
  );
  return (
    <NativeWebView
      {...props}
      ref={view}
      originWhitelist={EVERY_ORIGIN}
      onShouldStartLoadWithRequest={
        props.onShouldStartLoadWithRequest ?? (({ url }) => originOf(url) === origin)
      }
      // A long press would show any link's page without asking the guard.
      allowsLinkPreview={false}
      onLoadProgress={({ nativeEvent }) => onLoadProgress?.(nativeEvent)}
      onMessage={
        onMessage &&
        // The native view names no origin, but the address of the frame that has posted.
        (({ nativeEvent: { data, url } }) => onMessage({ data, origin: originOf(url) }))
      }
    />
  );
}
