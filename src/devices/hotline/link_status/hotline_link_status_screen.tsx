/*
 * Shows the hotline's listeners as cards below a band of totals. One load feeds both: figuresOf
 * turns its rows into the band, while the cards take their rate and colour from rateOf and isDown.
 * The load runs again on focus, on a pull to refresh and on a retry. A failure takes the place of
 * the list when it leaves no rows to show; with rows at hand the list stays.
 */
import { useT } from '@/core/i18n';
import { failureInWords } from '@/core/server/failure_texts';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { CardText, Empty, LoadedList, Pill, RateBar, RecordCard, Screen, StatBand, Text, TONES, useTones } from '@/kit';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';
import { View, StyleSheet } from 'react-native';

import { getLinkStatus, type ListenerStatus } from '../../api/hotline/listeners';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { figuresOf, isDown, rateOf } from './link_figures';

const FAVOURITE = screenFav('HotlineLinkStatus', {
  label: 'Link Status',
  glyph: HOTLINE_GLYPHS.link,
  color: HOTLINE_COLORS.link,
});

/** The weakest first. */
const listListeners = async () => (await getLinkStatus()).sort((a, b) => a.progress - b.progress);

/** How many trackers are heard on each port of the server. */
export function HotlineLinkStatusScreen() {
  const t = useT();
  const loaded = useLoad('listeners', listListeners);
  useReloadOnFocus(loaded);
  const { data, loading, failed, reload } = loaded;
  // Worked out from an empty list too, so that the band has its labels before the first answer.
  const figures = figuresOf(data ?? []);

  // Without data the labels stay and the values become dashes, because zeros would read as a real
  // count.
  return (
    <Screen
      title={t('Link Status')}
      align="start"
      actions={<FavoriteButton fav={FAVOURITE} />}
      onRefresh={reload}
      refreshing={loading}
      scroll={false}
    >
      <StatBand items={data ? figures : figures.map(({ label }) => ({ label, value: '—' }))} />
      {failed && !loading && !data?.length ? (
        <Unavailable why={failed} onRetry={reload} />
      ) : (
        <LoadedList
          of={loaded}
          keyOf={(_, position) => position}
          renderItem={(listener) => <ListenerCard listener={listener} />}
          empty={<Empty glyph={HOTLINE_GLYPHS.link} title={t('No listener')} subtitle={t(RESERVED)} />}
        />
      )}
    </Screen>
  );
}

/**
 * Said both when the server refuses and when the list comes back empty.
 */
const RESERVED = 'Link status is reserved to hotline operator accounts.';
/**
 * RIGHT and DENIED get the same sentence, so either code tells the user which account is needed.
 */
const WHY = { refused: 'Server returned an error.', reasons: { RIGHT: RESERVED, DENIED: RESERVED } } as const;

function Unavailable({ why, onRetry }: { why: Error; onRetry: () => void }) {
  const t = useT();
  return (
    <Empty
      glyph={HOTLINE_GLYPHS.link}
      title={t('Unavailable')}
      subtitle={t(failureInWords(why, WHY))}
      action={t('Retry')}
      onAction={onRetry}
    />
  );
}

function ListenerCard({ listener }: { listener: ListenerStatus }) {
  const t = useT();
  const { ink } = useTones();
  const { name, devtype, port, total, connected } = listener;
  const { rate, color } = rateOf(listener);
  // The word replaces the number, but the bar below keeps the server's rate: 0 of 4 connected with
  // a progress of 0.8 reads as down over a red bar at 80%.
  const state = isDown(listener) ? (
    <Pill title={t('Down')} color={TONES.red} filled />
  ) : (
    <Text weight="heavy" color={ink(color)}>{`${rate}%`}</Text>
  );
  return (
    <View style={styles.place}>
      <RecordCard
        title={name || t('Unknown')}
        subtitle={[`${t('Port')} ${port}`, devtype].filter(Boolean).join(' · ')}
        sign={{ glyph: HOTLINE_GLYPHS.link, color }}
        marks={<View>{state}</View>}
      >
        <RateBar label="Online rate" rate={rate} color={color} />
        <CardText lines={1}>{`${connected} / ${total} ${t('devices online')}`}</CardText>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
