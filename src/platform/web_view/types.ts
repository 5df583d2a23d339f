import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface WebViewHandle {
  /** Runs a script in the page; what it gives is dropped. Calls made before the page has loaded run once it has. */
  run(script: string): void;
}

/**
 * A web page inside a screen, for pages that the application holds as text. The page talks to the application with
 * `window.ReactNativeWebView.postMessage(text)`. Another React `key` throws the page away and loads a new one; a changed
 * `html` loads again too.
 *
 * In a browser the page runs in a closed frame of its own origin: it reaches neither the application nor its stored data,
 * and its requests to the main server need that server's leave for other origins.
 */
export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  html: string;
  /**
   * Takes the page's relative addresses, and on a phone makes it a page of that origin. With a secure one the page gets
   * camera and microphone there as soon as the application has them, so give none to a page that others wrote.
   */
  baseAddress?: string;
  style?: StyleProp<ViewStyle>;
  /** What a screen reader calls the page. */
  accessibilityLabel?: string;
  /** Runs as soon as the page has loaded. */
  startScript?: string;
  /** Each message that this very page posts, as its text. */
  onMessage?: (message: string) => void;
  onLoadEnd?: () => void;
  onError?: (description: string) => void;
  /**
   * Sends and keeps the cookies that the application's own requests use, whatever the server. Android has one store for
   * both: left out, a page still has those of its `baseAddress`.
   */
  sharesCookies?: boolean;
  /** Takes what the cache holds without asking the server. */
  cacheFirst?: boolean;
  /** The page is fitted to the width that its viewport tag names, and pinching zooms it. */
  zoomable?: boolean;
  /**
   * For HTML that others wrote: it opens no window, and on a phone leads the view nowhere else. That is a second line
   * only: Android waits a quarter of a second for the refusal, and a browser's frame may always leave.
   */
  sealed?: boolean;
  /** More than `sealed`: nothing in the page runs and no link leads anywhere. Messages and scripts do nothing then. */
  lifeless?: boolean;
}

export interface WebViewModule {
  WebView: (props: WebViewProps) => ReactNode;
}
