import { useEffect, useRef } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import type { PlaybackPoint } from '@/fleet/api/history';
import { Button, TONES } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { useScrollReach } from '@/kit/frame/width';

import type { TracePlayer } from '../trace/player';
import { PointRow, ROW_HEIGHT } from './point_row';

/** Milliseconds that an animated scroll by one row takes at least. */
const SCROLL = 150;

interface PointListProps {
  points: readonly PlaybackPoint[];
  player: TracePlayer;
  hasMore: boolean;
  loadingMore: boolean;
  loadMore: () => void;
}

export function PointList({ points, player, hasMore, loadingMore, loadMore }: PointListProps) {
  const t = useT();
  const bottom = useBottomInset();
  const reach = useScrollReach();
  const list = useRef<FlatList<PlaybackPoint>>(null);
  useEffect(
    () =>
      player.index.subscribe(() => {
        const index = player.index.get();
        // A scroll that takes longer than a step would fall behind.
        const animated = !player.playing.get() || player.cameraMove > SCROLL;
        if (points[index]) list.current?.scrollToIndex({ index, viewPosition: 0.3, animated });
      }),
    [player, points],
  );
  const renderPoint = ({ item, index }: { item: PlaybackPoint; index: number }) => (
    <PointRow point={item} position={index} player={player} />
  );
  return (
    <FlatList
      ref={list}
      data={points}
      renderItem={renderPoint}
      keyExtractor={(_, position) => String(position)}
      getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
      initialNumToRender={10}
      onEndReached={loadMore}
      onEndReachedThreshold={0.3}
      style={[styles.list, reach.outer]}
      contentContainerStyle={[{ paddingBottom: 30 + bottom }, reach.content]}
      ListFooterComponent={
        loadingMore ? (
          <ActivityIndicator aria-label={t('Loading')} size="small" color={TONES.blue} style={styles.footer} />
        ) : hasMore ? (
          <Button
            title={`${t('Load more')} (${points.length}+)`}
            variant="secondary"
            onPress={loadMore}
            style={styles.footer}
          />
        ) : null
      }
    />
  );
}

const styles = StyleSheet.create({
  // A browser would keep the footer in sight when a page comes in above it, and so read all of them.
  list: { overflowAnchor: 'none' } as ViewStyle,
  footer: { margin: 12, minHeight: 44 },
});
