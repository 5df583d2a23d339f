import { useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { isRecord, parseJson, type Row } from '@/core/server/read';
import { EmbeddedPage } from '@/platform/embedded_page';
import type { EmbeddedPageName } from '@/platform/embedded_page/types';
import type { WebViewHandle } from '@/platform/web_view/types';

export interface CameraPageHandle {
  /** Goes to the page's `onCommand`; one given before the page has loaded is kept for it. */
  command(command: { action: string } & Row): void;
}

interface CameraPageProps {
  ref?: Ref<CameraPageHandle>;
  page: EmbeddedPageName;
  /** What a screen reader calls the picture. */
  label: string;
  /** Works at its full size while nothing of it is seen. */
  hidden?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Presses reach what lies below. */
  passesTouches?: boolean;
  /** Each message of the page that is a JSON record. */
  onMessage: (message: Row) => void;
  /** The page could not be loaded, or the phone has closed it or its camera. */
  onError?: (description: string) => void;
}

/**
 * One of the embedded pages that film; see pages/shared/page.ts. Ask for the camera before you draw it. Another React `key`
 * loads the page anew.
 */
export function CameraPage({ ref, page, label, hidden, style, passesTouches, onMessage, onError }: CameraPageProps) {
  const t = useT();
  const view = useRef<WebViewHandle>(null);
  useImperativeHandle(ref, () => ({
    command: (command) =>
      view.current?.run(`window.handleCommand && handleCommand(${JSON.stringify(JSON.stringify(command))})`),
  }));
  return (
    <View
      style={hidden ? styles.hidden : style}
      aria-hidden={hidden}
      pointerEvents={hidden || passesTouches ? 'none' : 'auto'}
    >
      <EmbeddedPage
        ref={view}
        page={page}
        style={hidden ? styles.fullSize : styles.filling}
        accessibilityLabel={label}
        onMessage={(text) => {
          const message = parseJson(text);
          if (!isRecord(message)) return;
          if (message.type === 'lost')
            onError?.(t('The phone has taken the camera away. Most phones run only one at a time.'));
          else onMessage(message);
        }}
        onError={onError}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', left: -1000, top: -1000, width: 1, height: 1, opacity: 0, overflow: 'hidden' },
  fullSize: { width: 320, height: 240 },
  filling: { flex: 1 },
});
