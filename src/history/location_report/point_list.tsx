/*
 * Lists the loaded points and keeps the player's current one in view. Rows get the player itself,
 * and the list follows its index through a subscription. Reaching the end asks for the next page,
 * except after a failed one, so that scrolling does not repeat the failure.
 */
import { useEffect, useRef } from 'react';
import { FlatList } from 'react-native';

import type { Pages } from '@/core/state/pages';
import type { PlaybackPoint } from '@/fleet/api/history';
import { MorePages } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { useScrollReach } from '@/kit/frame/width';
import { UNANCHORED } from '@/kit/lists/list';

import type { TracePlayer } from '../trace/player';
import { PointRow, ROW_HEIGHT } from './point_row';

/** Milliseconds that an animated scroll by one row takes at least. */
const SCROLL = 150;

interface PointListProps {
  points: readonly PlaybackPoint[];
  player: TracePlayer;
  pages: Pages<PlaybackPoint>;
}

export function PointList({ points, player, pages }: PointListProps) {
  const bottom = useBottomInset();
  const reach = useScrollReach();
  const list = useRef<FlatList<PlaybackPoint>>(null);
  // Subscribes anew whenever points are added, since the callback would otherwise go on checking
  // against the shorter list.
  useEffect(
    () =>
      player.index.subscribe(() => {
        // Read straight from the store, so a step scrolls the list without rendering it again.
        const index = player.index.get();
        // A scroll that takes longer than a step would fall behind.
        const animated = !player.playing.get() || player.cameraMove > SCROLL;
        // An index without a row is skipped, because `scrollToIndex` throws outside the data.
        if (points[index]) list.current?.scrollToIndex({ index, viewPosition: 0.3, animated });
      }),
    [player, points],
  );
  const renderPoint = ({ item, index }: { item: PlaybackPoint; index: number }) => (
    <PointRow point={item} position={index} player={player} />
  );
  // `getItemLayout` lets the list jump to rows not drawn yet, which holds only while each row is
  // exactly `ROW_HEIGHT` high.
  return (
    <FlatList
      ref={list}
      data={points}
      renderItem={renderPoint}
      keyExtractor={(_, position) => String(position)}
      getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
      initialNumToRender={10}
      onEndReached={pages.moreFailed ? undefined : pages.loadMore}
      onEndReachedThreshold={0.3}
      style={[UNANCHORED, reach.outer]}
      contentContainerStyle={[{ paddingBottom: 30 + bottom }, reach.content]}
      ListFooterComponent={<MorePages pages={pages} />}
    />
  );
}
