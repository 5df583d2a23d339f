import { View } from 'react-native';

import { FRAME_STYLE, useFrame } from './browser/use_frame';
import { VIEWPORT } from './browser/viewport';
import { intoHead, lifelessPage } from './lifeless';
import type { WebViewProps } from './types';

/**
 * Gives a page what it has on a phone: a way to post texts, and scripts from outside, which only the window around the
 * frame can send.
 */
const BRIDGE = `<script>
window.ReactNativeWebView = { postMessage: function (text) { parent.postMessage({ page: String(text) }, '*'); } };
addEventListener('message', function (event) {
  if (event.source !== parent || !event.data || typeof event.data.run !== 'string') return;
  event.stopImmediatePropagation();
  (0, eval)(event.data.run);
});
</script>`;

/**
 * The base address and the bridge come before anything of the page that could need them. The links of a lifeless page ask
 * for a window of their own, which its closed frame doesn't get.
 */
export function framedPage(html: string, baseAddress: string, zoomable = false, lifeless = false): string {
  const address = baseAddress && ` href="${baseAddress.replace(/&/g, '&amp;').replace(/"/g, '&quot;')}"`;
  if (lifeless) return intoHead(lifelessPage(html), `<base${address} target="_blank">`);
  return intoHead(html, (address && `<base${address}>`) + BRIDGE + (zoomable ? VIEWPORT : ''));
}

export function WebView({ html, baseAddress = '', style, ...props }: WebViewProps) {
  const { sealed, lifeless, zoomable } = props;
  const { frame, onLoad } = useFrame(props, (page, script) => page.postMessage({ run: script }, '*'));
  return (
    <View style={style}>
      <iframe
        ref={frame}
        title={props.accessibilityLabel}
        // Without an origin of its own making, the page cannot reach the application's storage or session.
        sandbox={lifeless ? '' : sealed ? 'allow-scripts' : 'allow-scripts allow-forms allow-popups allow-modals'}
        allow="autoplay; fullscreen"
        srcDoc={framedPage(html, baseAddress, zoomable, lifeless)}
        style={FRAME_STYLE}
        onLoad={onLoad}
      />
    </View>
  );
}
