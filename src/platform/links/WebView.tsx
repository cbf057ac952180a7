import { type Ref, useImperativeHandle, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';

export interface WebViewHandle {
  /** The message is dropped if the view shows a page of another origin than `origin`. */
  postMessage(text: string): void;
  reload(): void;
  goBack(): void;
  goForward(): void;
}

export interface WebViewMessage {
  data: unknown;
  /** The origin of the page or frame that sent the message. */
  origin?: string;
}

export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  source: { uri: string };
  /** The origin of the page that the view is for. */
  origin: string;
  /** A script that runs in every page before the page's own content. */
  injectedJavaScriptBeforeContentLoaded?: string;
  onLoadStart?: () => void;
  /** `progress` goes from 0 to 1. */
  onLoadProgress?: (event: { progress: number }) => void;
  onLoadEnd?: () => void;
  /** Called if the page cannot be loaded, or its server responds with an error. */
  onFailure?: () => void;
  onMessage?: (event: WebViewMessage) => void;
  /** Returns whether a page or frame may load. By default only those of `origin` may. */
  onShouldStartLoadWithRequest?: (request: { url: string }) => boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The native view would let the system open the pages of all origins that are missing here. With this
 * list, `onShouldStartLoadWithRequest` decides about every page.
 */
const EVERY_ORIGIN = ['*'];

/** Returns "null" for a URL without an origin, as browsers do. No site's origin equals that. */
const originOf = (url: string) => (URL.canParse(url) ? new URL(url).origin : 'null');

/** The native view's own `postMessage` would reach a page of any origin. */
const postingScript = (text: string, origin: string) =>
  `if (location.origin === ${JSON.stringify(origin)}) {
  window.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }));
}
true;`;

export function WebView({
  ref,
  origin,
  onLoadProgress,
  onFailure,
  onMessage,
  ...props
}: WebViewProps) {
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
      // A long press on a link would load its page without calling `onShouldStartLoadWithRequest`.
      allowsLinkPreview={false}
      onLoadProgress={({ nativeEvent }) => onLoadProgress?.(nativeEvent)}
      onError={onFailure}
      onHttpError={onFailure}
      // iPhones end the page's process when they need memory, and the view is blank from then on.
      onContentProcessDidTerminate={onFailure}
      onMessage={
        onMessage &&
        // The native view reports the URL of the frame that posted, and no origin.
        (({ nativeEvent: { data, url } }) => onMessage({ data, origin: originOf(url) }))
      }
    />
  );
}
