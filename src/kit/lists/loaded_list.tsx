import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import type { Pages } from '@/core/state/pages';

import { ADD_BUTTON_ROOM, AddButton } from '../buttons/add_button';
import { Button } from '../buttons/button';
import { LoadedView, type LoadedViewProps } from '../states/loaded_view';
import { OldNotice } from '../states/old_notice';
import { List } from './list';

/** What `useLoad` or `usePages` gave. */
export type ListSource<Item> = Omit<Loaded<readonly Item[]>, 'change'> & Partial<Pick<Pages<Item>, 'hasMore'>>;

interface LoadedListProps<Item> extends Pick<LoadedViewProps<unknown>, 'empty' | 'failure' | 'withReason'> {
  of: ListSource<Item> | Pages<Item>;
  /** The rows to show, where the screen narrows or sorts them itself. */
  rows?: readonly Item[];
  keyOf: (item: Item, position: number) => string | number;
  renderItem: (item: Item, position: number) => ReactElement | null;
  header?: ReactElement;
  /** Below the last row, and below what stands in place of the rows. */
  footer?: ReactElement;
  /** As in `List`. */
  cards?: boolean;
  heavy?: boolean;
  first?: number;
  narrowedBy?: string;
  live?: boolean;
  /** Shows the floating add button, and keeps the last row clear of it. */
  onAdd?: () => void;
  /** What it opens is still being read. */
  adding?: boolean;
}

/** A list of the server's in all its states. It is read again by pulling, and further pages come as its end does. */
export function LoadedList<Item>({
  of,
  rows,
  empty,
  failure,
  withReason,
  onAdd,
  adding,
  footer,
  ...list
}: LoadedListProps<Item>) {
  const { data, loading, failed, reload } = of;
  const pages = 'loadMore' in of ? of : undefined;
  const shown = rows ?? data ?? NONE;
  // What was searched for may be among the rows that are still to come.
  const isSearching = pages?.readingOn === true && !pages.moreFailed && !shown.length;
  const nothingYet = { ...of, data: data && NONE, loading: loading || pages?.readingOn === true };
  return (
    <>
      {shown.length > 0 && failed && !loading ? <OldNotice failed={failed} onRetry={reload} /> : null}
      <List
        {...list}
        data={shown}
        empty={<LoadedView of={nothingYet} empty={empty} failure={failure} withReason={withReason} />}
        footer={
          <View style={onAdd && shown.length > 0 && styles.clear}>
            {pages && !isSearching && <MorePages pages={pages} />}
            {footer}
          </View>
        }
        // After a failure it is for the user to ask again: the end stays in sight.
        onEnd={pages?.moreFailed ? undefined : pages?.loadMore}
        onRefresh={reload}
        refreshing={loading && shown.length > 0}
      />
      {onAdd && <AddButton busy={adding} onPress={onAdd} />}
    </>
  );
}

const NONE: readonly never[] = [];

/** The end of a list that has further pages. */
export function MorePages({ pages }: { pages: Omit<Pages<unknown>, 'change'> }) {
  const t = useT();
  const { data, goesOn, loadingMore, moreFailed, loadMore } = pages;
  if (!goesOn) return null;
  if (moreFailed) return <OldNotice onRetry={loadMore} />;
  return (
    <Button
      title={`${t('Load more')} (${data?.length}+)`}
      variant="secondary"
      loading={loadingMore}
      onPress={loadMore}
      style={styles.more}
    />
  );
}

const styles = StyleSheet.create({
  clear: { paddingBottom: ADD_BUTTON_ROOM },
  more: { margin: 12 },
});
