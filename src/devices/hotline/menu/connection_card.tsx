/*
 * Sums up the fleet's connection, the number of tickets and the state of the links in one
 * pressable panel, which opens the connection chart. The parent loads the three figures and hands
 * them in, so each can be absent without holding up the others. The first load, a failure without
 * data and a known status each get their own text, and they are told apart by whether data is
 * undefined.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { hasSessionEnded, LOG_IN_AGAIN } from '@/core/server/replies';
import type { Loaded } from '@/core/state/load';
import type { ConnectionStatus } from '@/fleet/api/history';
import { ConnectionChartModal } from '@/fleet/shared/connection/connection_chart';
import { CardButton, Panel, RateBar, rateColor, Text, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import type { ListenerStatus } from '../../api/hotline/listeners';
import { HOTLINE_ACCENT, HOTLINE_GLYPHS } from '../../kit';
import { isDown } from '../link_status/link_figures';

interface ConnectionCardProps {
  /**
   * Undefined data means that no answer is there yet; null is an answer and shows as 0 / 0.
   */
  status: Pick<Loaded<ConnectionStatus | null>, 'data' | 'loading' | 'failed'>;
  /** How many there are, once that is known. */
  tickets: number | undefined;
  /**
   * Left out while unknown or failed; the line about links then does not show.
   */
  links: readonly ListenerStatus[] | undefined;
}

/** The state of one's own fleet and of the platform's ports at a glance; it opens the last 24 hours. */
export function ConnectionCard({ status, tickets, links = [] }: ConnectionCardProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  const [isOpen, setOpen] = useState(false);
  const { data } = status;
  const { online, fleet } = data ?? { online: 0, fleet: 0 };
  // 45 online of 60 give 75; an empty fleet gives 0 instead of dividing by zero.
  const rate = fleet > 0 ? Math.round((online / fleet) * 100) : 0;
  // A later reload that still holds data keeps its figures, without the spinner.
  const isFirst = status.loading && data === undefined;
  const isUnknown = data === undefined;
  // Data that is at hand wins over a failure, so the words about failing or logging in again show
  // just when there is nothing else.
  const text = isUnknown
    ? t(isFirst ? 'Loading...' : hasSessionEnded(status.failed) ? LOG_IN_AGAIN : 'Loading failed')
    : `${online} / ${fleet} ${t('online')}`;
  // The two counts need not add up to the number of links: one with no trackers and none connected
  // is neither up nor down.
  const up = links.filter(({ connected }) => connected > 0).length;
  const down = links.filter(isDown).length;

  return (
    <Panel>
      <CardButton onPress={() => setOpen(true)}>
        <View style={styles.line}>
          <Sign glyph={HOTLINE_GLYPHS.plugin} color={HOTLINE_ACCENT} size={40} />
          <View style={styles.texts}>
            <Text weight="bold">{t('My fleet')}</Text>
            <Text variant="caption" tone="quiet">
              {text}
            </Text>
          </View>
          {isFirst ? (
            <ActivityIndicator aria-hidden color={HOTLINE_ACCENT} />
          ) : (
            <Text variant="figure" weight="heavy" color={isUnknown ? quiet : ink(rateColor(rate))}>
              {isUnknown ? '—' : `${rate}%`}
            </Text>
          )}
        </View>
        <RateBar label="My fleet" rate={rate} />
        <View style={styles.line}>
          <Text variant="caption" tone="quiet" style={styles.texts}>
            {`${tickets ?? '—'} ${t('tickets')}`}
          </Text>
          {links.length > 0 && (
            <Text variant="caption" tone="quiet">
              {`${up} ${t('links up')}`}
              {down > 0 ? ` · ${down} ${t('down')}` : ''}
            </Text>
          )}
        </View>
      </CardButton>
      <ConnectionChartModal visible={isOpen} onClose={() => setOpen(false)} initialStatus={data} />
    </Panel>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: 0 },
});
