/*
 * Searches one conversation, in two components that meet only in `msgSearch` of the chat store.
 * The bar takes the words and starts the search; the panel shows the query's results, or why there
 * are none. They hand each other nothing directly, so they can stand in different places on the
 * page, but the panel has nothing to show unless a bar has searched.
 */
import { useEffect } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { LOG_IN_AGAIN } from '@/core/server/replies';
import { useSearch } from '@/core/state/search';
import { SearchField, Text, useTones } from '@/kit';

import { clearMsgSearch, searchMessages, SHORTEST_SEARCH } from '../chat/directory';
import { parseMedia, previewOf } from '../chat/media_token';
import type { ConversationKey } from '../chat/records';
import { useChatSelector } from '../chat/store';
import { useConnection, useSessionEnd, useSignedIn } from '../chat/use_connection';
import { timeLabel } from './items';

interface SearchBarProps {
  conversation: ConversationKey;
  onClose: () => void;
}

export function SearchBar({ conversation, onClose }: SearchBarProps) {
  const t = useT();
  const { wanted, field } = useSearch();
  // Stays undefined until an answer is there, which keeps "not known yet" apart from a count of 0.
  const found = useChatSelector(({ msgSearch }) => msgSearch.results?.length);
  const isSignedIn = useSignedIn();
  // `isSignedIn` is not used inside the effect. It is listed so that the same search runs again
  // when the sign-in comes or goes. What `searchMessages` returns becomes the cleanup, run before
  // the next search and when the bar goes.
  useEffect(() => searchMessages(conversation, wanted), [conversation, wanted, isSignedIn]);
  // Returns the function without calling it, so the search is cleared when the bar goes away, not
  // when it appears.
  useEffect(() => clearMsgSearch, []);
  return (
    <SearchField {...field} autoFocus placeholder={t('Search in conversation...')} count={found} onClose={onClose} />
  );
}

/** What was found, over the top of the page. */
export function SearchResults() {
  const t = useT();
  const { colors, tint } = useTones();
  const { query, results } = useChatSelector((state) => state.msgSearch);
  const isSignedIn = useSignedIn();
  const ended = useSessionEnd(useConnection());
  // Stands below all the hooks, whose order must not change between drawings. Blanks at either end
  // do not count towards the shortest length.
  if (query.trim().length < SHORTEST_SEARCH) return null;
  // An empty list says 'No result.' and a filled one gives false, so only the rows are drawn.
  // Without results the text depends on the connection; while signed in it is false too, and the
  // spinner shows instead.
  const said = results
    ? results.length === 0 && 'No result.'
    : !isSignedIn && (ended ? LOG_IN_AGAIN : 'Cannot contact server.');
  return (
    <View style={[styles.panel, { backgroundColor: colors.surface, borderColor: colors.border }]}>
      <ScrollView keyboardShouldPersistTaps="handled">
        {!results && !said && <ActivityIndicator accessibilityLabel={t('Loading')} color={tint} style={styles.row} />}
        {said && (
          <Text variant="small" tone="quiet" style={styles.row}>
            {t(said)}
          </Text>
        )}
        {results?.map(({ localId, message, time }) => (
          <View key={localId} style={[styles.row, styles.found, { borderBottomColor: colors.divider }]}>
            <Text numberOfLines={2}>{parseMedia(message) ? previewOf(message) : message}</Text>
            <Text variant="note" tone="quiet">
              {time.slice(0, 10)} {timeLabel(time)}
            </Text>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    maxHeight: 280,
    borderBottomWidth: StyleSheet.hairlineWidth,
    boxShadow: '0 4px 10px rgba(0,0,0,0.18)',
  },
  row: { paddingHorizontal: 16, paddingVertical: 10, gap: 2 },
  found: { borderBottomWidth: StyleSheet.hairlineWidth },
});
