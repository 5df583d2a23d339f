/*
 * Tells how many of a customer's GPRS devices are online and sorts the offline ones into buckets.
 * The chosen customer decides what is loaded; the rows that come back go through `breakdown` with
 * the fleet's time, and that one result feeds both the band at the top and the blocks below.
 * Pressing an offline bucket opens the device list with that bucket's period and the same
 * customer, so the two screens have to agree on what a period value means.
 */
import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { fleetNow } from '@/core/time/fleet_clock';
import { Block, ChoiceRow, Empty, Figure, LoadedView, rateColor, Screen, StatBand, Text, TONES, useTones } from '@/kit';
import { RankBars } from '@/kit/figures/rank_bars';
import { Ring } from '@/kit/figures/ring';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';

import { listChartDevices, listGprsCustomers } from '../../api/hotline/gprs';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { ALL, CustomerButton, useCustomerChoice } from '../../shared/customer_choice';
import { breakdown, OFFLINE_BUCKETS } from './breakdown';
import { BucketRow } from './bucket_row';

const TITLE = 'Connection Charts';
/** More devices than these aren't looked at. */
const SAMPLE = 1000;
const FAVOURITE = screenFav('HotlineCharts', {
  label: TITLE,
  glyph: HOTLINE_GLYPHS.charts,
  color: HOTLINE_COLORS.charts,
});

/**
 * `size`, from the breakdown, is the number of devices analysed, while `total` is the count the
 * server gives; they differ when the sample doesn't take in the whole fleet.
 */
type Figures = ReturnType<typeof breakdown> & { total: number };

/** How well the customers' trackers are connected, and which of them need a look. */
export function HotlineChartsScreen() {
  const t = useT();
  const customer = useCustomerChoice(listGprsCustomers);
  // The id is both the key of the load and what is asked for, so the figures belong to the
  // customer named in the subtitle.
  const loaded = useLoad(customer.id, async (): Promise<Figures> => {
    // A missing total becomes 0, which can't exceed `size`, so no sample note is shown instead of
    // one with a wrong number.
    const { rows, total = 0 } = await listChartDevices({ customer: customer.id, limit: SAMPLE });
    // Ages are measured from the fleet's clock, read once the rows have arrived, so all of them
    // are judged against one moment.
    return { ...breakdown(rows, fleetNow().getTime()), total };
  });
  // Undefined while nothing has been loaded, and the band then shows dashes, because a 0 would
  // read as a real count.
  const figures = loaded.data;

  return (
    <Screen
      title={t(TITLE)}
      subtitle={customer.id === ALL ? undefined : customer.name}
      align="start"
      actions={<FavoriteButton fav={FAVOURITE} />}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      bar={
        <>
          <StatBand
            items={[
              { label: 'Analysed', value: figures?.size ?? '—' },
              { label: 'Online', value: figures?.online ?? '—', color: TONES.green },
              { label: 'Offline', value: figures ? figures.size - figures.online : '—', color: TONES.red },
            ]}
          />
          <ChoiceRow>
            <CustomerButton of={customer} />
          </ChoiceRow>
        </>
      }
    >
      <LoadedView of={loaded} withReason>
        {(data) => (data.size ? <Charts of={data} customer={customer.id} /> : <Nothing />)}
      </LoadedView>
    </Screen>
  );
}

function Nothing() {
  const t = useT();
  return (
    <Empty glyph={HOTLINE_GLYPHS.charts} title={t('No data')} subtitle={t('No device to analyse for this account.')} />
  );
}

/**
 * Mounted for a breakdown with at least one device. `of.offline` runs parallel to
 * `OFFLINE_BUCKETS`: the count at index 2 belongs to the third bucket, so the order of one can't
 * change without the other.
 */
function Charts({ of, customer }: { of: Figures; customer: number }) {
  const t = useT();
  const { colors } = useTones();
  // `as const` keeps 'large' a literal type, since a plain string might not fit the prop it is
  // spread into.
  const tile = { size: 'large', asWritten: true, surface: colors.surfaceSecondary } as const;
  // The fullest bucket sets the scale for the bars. The 1 keeps that scale above zero when nobody
  // is offline: counts of 0, 0, 0 give 1, and 4, 10, 2 give 10.
  const most = Math.max(1, ...of.offline);
  return (
    <>
      <Block title={t('Fleet connection')}>
        <Connection of={of} />
      </Block>
      <Block title={t('Offline breakdown')}>
        <View>
          {OFFLINE_BUCKETS.map(({ label, color, period }, at) => (
            <BucketRow
              key={period}
              label={label}
              color={color}
              value={of.offline[at]!}
              max={most}
              onPress={() => navigate('HotlineGprs', { period, customer })}
            />
          ))}
        </View>
      </Block>
      <Block title={t('Technical alerts')}>
        <View style={styles.tiles}>
          <Figure {...tile} label="Data quota reached" value={of.usedAll} color={of.usedAll ? TONES.red : undefined} />
          <Figure
            {...tile}
            label="Low battery"
            value={of.lowBattery}
            color={of.lowBattery ? TONES.orange : undefined}
          />
        </View>
      </Block>
      {of.mostUsed.length > 0 && (
        <Block title={t('Top data usage')}>
          <RankBars rows={of.mostUsed} color={HOTLINE_COLORS.gprs} unit="Mo" />
        </Block>
      )}
      <Block title={t('Devices by type')}>
        <RankBars rows={of.types} color={HOTLINE_COLORS.charts} />
      </Block>
    </>
  );
}

/**
 * The ring speaks of the analysed devices alone, so a note says when there are more of them. With
 * 1000 analysed out of 1340 it reads "Sample of 1000 on 1340"; with 80 out of 80 it is left out.
 */
function Connection({ of: { rate, online, size, total } }: { of: Figures }) {
  const t = useT();
  const { ink } = useTones();
  return (
    <View style={styles.ring}>
      <Ring label="Fleet connection" rate={rate} reading={`${rate}%, ${online}/${size}`}>
        <Text variant="figure" weight="heavy" color={ink(rateColor(rate))}>{`${rate}%`}</Text>
        <Text variant="note" tone="quiet">{`${online}/${size}`}</Text>
      </Ring>
      {total > size && (
        <Text variant="caption" tone="quiet">
          {fill(t('Sample of {0} on {1}'), size, total)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: 'center', gap: 8 },
  tiles: { flexDirection: 'row', gap: 10 },
});
