/*
 * Translates a page's options into settings for the phone's web view and leaves scripts, messages
 * and failures to `NativePage`. That spreads these settings last, so they win over its own
 * defaults, such as `javaScriptEnabled`.
 */
import { lifelessPage } from './lifeless';
import { NativePage } from './native_page';
import type { WebViewProps } from './types';

export function WebView({ html, baseAddress = '', ...props }: WebViewProps) {
  const { sharesCookies = false, cacheFirst, zoomable = false, lifeless = false, ...page } = props;
  // Lifeless includes sealed, so setting it alone also turns off windows and navigation.
  const sealed = page.sealed || lifeless;
  return (
    <NativePage
      {...page}
      settings={{
        source: { html: lifeless ? lifelessPage(html) : html, baseUrl: baseAddress },
        javaScriptEnabled: !lifeless,
        mixedContentMode: 'always',
        thirdPartyCookiesEnabled: sharesCookies,
        sharedCookiesEnabled: sharesCookies,
        cacheEnabled: true,
        cacheMode: cacheFirst ? 'LOAD_CACHE_ELSE_NETWORK' : 'LOAD_DEFAULT',
        setBuiltInZoomControls: zoomable,
        setDisplayZoomControls: false,
        // Without windows of its own, a page that opens one is asked about like any other that leaves.
        setSupportMultipleWindows: !sealed,
        // Asked before a load: a sealed page has each such request refused.
        onShouldStartLoadWithRequest: () => !sealed,
      }}
    />
  );
}
