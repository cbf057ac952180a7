import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { simulatedPhone } from '../simulatedPhone';
import type { WebViewProps } from './WebView';

/**
 * An iframe. `onShouldStartLoadWithRequest` is never called: the content security policy of the
 * wallet's page decides what it may load.
 */
export function WebView({ ref, source: { uri }, origin, onMessage, ...props }: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);

  useImperativeHandle(
    ref,
    () => ({
      postMessage: (text) => frame.current?.contentWindow?.postMessage(text, origin),
      // The page's location and history are not accessible, since it has another origin. But an iframe
      // shares the history of its tab.
      reload: () => frame.current?.setAttribute('src', uri),
      goBack: () => history.back(),
      goForward: () => history.forward(),
    }),
    [origin, uri],
  );

  const startLoad = useEffectEvent(() => {
    props.onLoadStart?.();
    props.onLoadProgress?.({ progress: 0 });
    if (simulatedPhone) void reportFailure();
  });
  /** Browsers do not tell whether an iframe has loaded its page, so the simulated phone requests it too. */
  async function reportFailure() {
    const { ok } = await fetchWithTimeout(uri).catch(() => ({ ok: false }));
    if (!ok) props.onFailure?.();
  }
  useEffect(() => {
    if (uri) startLoad();
  }, [uri]);

  useEffect(() => {
    if (!onMessage) return;
    const listener = (event: MessageEvent) => {
      if (event.source !== frame.current?.contentWindow || event.origin !== origin) return;
      onMessage({ data: event.data, origin: event.origin });
    };
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, [onMessage, origin]);

  return (
    <View style={[styles.container, props.style]} testID={props.testID}>
      <iframe
        ref={frame}
        title="webview"
        src={uri || undefined}
        // No script can be injected into an iframe. The portfolio page that `npm start` serves reads the
        // script from `window.name` instead.
        name={simulatedPhone && props.injectedJavaScriptBeforeContentLoaded}
        // The page can neither open windows nor navigate the wallet's window.
        sandbox="allow-scripts allow-same-origin"
        style={{ flex: 1, border: 0 }}
        onLoad={() => {
          props.onLoadProgress?.({ progress: 1 });
          props.onLoadEnd?.();
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ container: { flex: 1 } });
