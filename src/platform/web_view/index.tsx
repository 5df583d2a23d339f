import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';

import type { WebViewProps } from './types';

export function WebView({ ref, html, baseAddress = '', style, startScript, ...props }: WebViewProps) {
  const native = useRef<NativeWebView>(null);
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
      <NativeWebView
        ref={native}
        style={styles.page}
        accessibilityLabel={props.accessibilityLabel}
        source={{ html, baseUrl: baseAddress }}
        injectedJavaScript={startScript && ended(startScript)}
        originWhitelist={['*']}
        javaScriptEnabled
        domStorageEnabled
        mediaPlaybackRequiresUserAction={false}
        allowsInlineMediaPlayback
        mediaCapturePermissionGrantType={props.mediaCapture ? 'grant' : 'deny'}
        mixedContentMode="always"
        thirdPartyCookiesEnabled={props.sharesCookies ?? false}
        sharedCookiesEnabled={props.sharesCookies ?? false}
        cacheEnabled
        cacheMode={props.cacheFirst ? 'LOAD_CACHE_ELSE_NETWORK' : 'LOAD_DEFAULT'}
        setBuiltInZoomControls={props.zoomable ?? false}
        setDisplayZoomControls={false}
        // Without windows of its own, a page that opens one is asked about like any other that leaves.
        setSupportMultipleWindows={!props.sealed}
        onShouldStartLoadWithRequest={() => !props.sealed}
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
        onRenderProcessGone={() => props.onError?.('The page was closed by the system.')}
      />
    </View>
  );
}

/** The web view wants a true value from every script that it is given. */
const ended = (script: string) => `${script}\n;true;`;

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
