/*
 * Shows a report's ready-made pages in a web view and adds further ones as they arrive. The
 * document is built once from the first batch; later batches are inserted by scripts that run
 * inside it. When its end comes near, the document sends a message, which leads to `onMore`, and
 * the new batch comes back through `state`.
 */
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { Failed, Text, TONES } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { WebView } from '@/platform/web_view';
import type { WebViewHandle } from '@/platform/web_view/types';

import type { ReportPageBatch } from '../api/reports';
import { REPORT_COLORS } from './colors';
import { insertionScript, LOAD_MORE, pageDocument, START_SCRIPT } from './page_document';
import type { RunState } from './report_run';

interface ReportPagesViewProps {
  /** The batch that the document is made of; the later ones of `state` are added to it. */
  first: ReportPageBatch;
  state: RunState<ReportPageBatch>;
  title: string;
  glyph: Glyph;
  onMore: () => void;
  onRestart: () => void;
}

/** The report as the server has set it, page under page. */
export function ReportPagesView({ first, state, title, glyph, onMore, onRestart }: ReportPagesViewProps) {
  const t = useT();
  const bottom = useBottomInset();
  const { batches, held, total, reading } = state;
  // Kept in state so that later renders pass the same text. A rebuilt document would lose the
  // pages inserted since, along with the reader's place.
  const [html] = useState(() => pageDocument(first, glyph));
  // Nothing here sets this back to false, so the pages return only when the component is mounted
  // anew.
  const [isLost, setLost] = useState(false);
  const view = useRef<WebViewHandle>(null);
  // How many batches the document holds already. It starts at 1 because the first one is part of
  // `html`.
  const inserted = useRef(1);

  useEffect(() => {
    // With three batches and a count of 1, those at index 1 and 2 are inserted, in order. The
    // count is then raised, or the next run would insert them twice.
    for (const batch of batches.slice(inserted.current)) view.current?.run(insertionScript(batch, glyph));
    inserted.current = batches.length;
  }, [batches, glyph]);

  if (isLost) return <Failed onRetry={onRestart} />;
  return (
    <View style={[styles.desk, { paddingBottom: bottom }]}>
      <WebView
        ref={view}
        html={html}
        startScript={START_SCRIPT}
        accessibilityLabel={title}
        sealed
        zoomable
        onMessage={(message) => message === LOAD_MORE && onMore()}
        onError={() => setLost(true)}
        style={styles.desk}
      />
      {reading ? (
        <View accessibilityLiveRegion="polite" style={[styles.more, { paddingBottom: 10 + bottom }]}>
          <ActivityIndicator aria-hidden size="small" color={TONES.white} />
          <Text variant="caption" tone="white">
            {`${t('Loading more pages...')} (${held}/${total})`}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * `more` floats over the pages and lets touches through, so they can be scrolled while it is
 * shown.
 */
const styles = StyleSheet.create({
  desk: { flex: 1, backgroundColor: REPORT_COLORS.desk },
  more: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 10,
    backgroundColor: REPORT_COLORS.veil,
    pointerEvents: 'none',
  },
});
