import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { config } from '@/config';
import { useT } from '@/core/i18n';
import { flag, parseJson, record, text } from '@/core/server/read';
import { WebView } from '@/platform/web_view';
import type { WebViewHandle } from '@/platform/web_view/types';

import { playerPage } from './player_page';

interface FlvPlayerProps {
  url: string;
  style?: StyleProp<ViewStyle>;
  muted?: boolean;
  hasAudio?: boolean;
  dar?: string | null;
  onLoad?: () => void;
  onError?: (message: string) => void;
  onStreamLost?: () => void;
  onStill?: (isStill: boolean) => void;
  onRetry?: () => void;
}

/** Another address, or sound where there was none, takes a new page. */
export const pageKey = (url: string, hasAudio = false) => `${url}|${hasAudio ? 'a' : 'v'}`;

/** Plays an address in a page of its own. */
export function FlvPlayerWebView(props: FlvPlayerProps) {
  return <PlayerPage key={pageKey(props.url, props.hasAudio)} {...props} />;
}

function PlayerPage({
  url,
  style,
  muted = true,
  hasAudio = false,
  dar = null,
  onLoad,
  onError,
  onStreamLost,
  onStill,
  onRetry,
}: FlvPlayerProps) {
  const t = useT();
  const page = useRef<WebViewHandle>(null);
  const [html, setHtml] = useState('');
  const build = useEffectEvent(() => playerPage({ url, muted, hasAudio, dar }));
  const failed = useEffectEvent(() => onError?.('Playback error'));

  useEffect(() => {
    let open = true;
    build().then(
      (made) => open && setHtml(made),
      () => open && failed(),
    );
    return () => {
      open = false;
    };
  }, []);

  // Before the page is there nobody listens; it is told everything once it has loaded.
  const setMuted = `setMuted(${muted});`;
  const setDar = `setDar(${JSON.stringify(dar || null)});`;
  useEffect(() => void page.current?.run(setMuted), [setMuted]);
  useEffect(() => void page.current?.run(setDar), [setDar]);

  const receive = (message: string) => {
    const { type, message: reason, still } = record(parseJson(message));
    if (type === 'load') onLoad?.();
    if (type === 'error') onError?.(text(reason) || 'Playback error');
    if (type === 'streamlost') onStreamLost?.();
    if (type === 'still') onStill?.(flag(still));
    if (type === 'retry') onRetry?.();
  };

  return (
    <View style={[styles.area, style ?? styles.whole]}>
      {html !== '' && (
        <WebView
          ref={page}
          html={html}
          baseAddress={config.mainServer}
          style={styles.page}
          accessibilityLabel={t('Video')}
          onLoadEnd={() => page.current?.run(setMuted + setDar)}
          onMessage={receive}
          sharesCookies
          cacheFirst
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { backgroundColor: '#000', overflow: 'hidden' },
  whole: { flex: 1 },
  page: { flex: 1, backgroundColor: '#000' },
});
