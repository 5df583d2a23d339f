import { useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { WebView, type WebViewProps } from 'react-native-webview';

import type { WebViewHandle } from './types';

interface NativePageProps {
  ref?: Ref<WebViewHandle>;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  startScript?: string;
  onMessage?: (message: string) => void;
  onLoadEnd?: () => void;
  onError?: (description: string) => void;
  /** Where the page comes from and what it may do. */
  settings: WebViewProps;
}

/** Android's web view with what all our pages have in common: scripts that wait for the page, messages and failures. */
export function NativePage({ ref, style, startScript, settings, ...props }: NativePageProps) {
  const native = useRef<WebView>(null);
  const loaded = useRef(false);
  const early = useRef<string[]>([]);

  useImperativeHandle(ref, () => ({
    run(script) {
      if (loaded.current) native.current?.injectJavaScript(ended(script));
      else early.current.push(script);
    },
  }));

  return (
    <View style={style}>
      <WebView
        ref={native}
        style={styles.page}
        accessibilityLabel={props.accessibilityLabel}
        injectedJavaScript={startScript && ended(startScript)}
        originWhitelist={['*']}
        javaScriptEnabled
        domStorageEnabled
        mediaPlaybackRequiresUserAction={false}
        allowsInlineMediaPlayback
        onLoadStart={() => {
          loaded.current = false;
        }}
        onLoadEnd={() => {
          loaded.current = true;
          for (const script of early.current.splice(0)) native.current?.injectJavaScript(ended(script));
          props.onLoadEnd?.();
        }}
        onMessage={({ nativeEvent }) => props.onMessage?.(nativeEvent.data)}
        onError={({ nativeEvent }) => props.onError?.(nativeEvent.description)}
        // Short of memory, Android ends the page's process and leaves the view blank for good.
        onRenderProcessGone={() => props.onError?.(CLOSED.error)}
        {...settings}
      />
    </View>
  );
}

/** For the user, in whose language the screen says it. */
const CLOSED = { error: 'The page was closed by the system.' };

/** The web view wants a true value from every script that it is given. */
const ended = (script: string) => `${script}\n;true;`;

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
