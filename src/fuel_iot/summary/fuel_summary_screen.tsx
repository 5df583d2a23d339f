import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import {
  Block,
  ChipRow,
  Empty,
  fmtAmount,
  InfoRow,
  ListRow,
  LoadedList,
  Screen,
  SectionTitle,
  StatBand,
  Text,
} from '@/kit';
import { RankBars } from '@/kit/figures/rank_bars';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { getFuelOverview, getTopConsumers, type FuelOverview, type TopConsumer } from '../api/widget';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';

/** The server gives those with most litres first: the thirstiest may come last. */
const ALL = 100_000;
const RANKED = 15;

const litres = (value: number | undefined) => fmtAmount(value, { unit: 'L' });
const kilometres = (value: number | undefined) => fmtAmount(value, { unit: 'km' });

/** What the consumers can be ranked by. */
const RANKINGS = {
  avg_consumption: { label: 'Per 100 km', title: 'Highest consumption per 100 km', unit: 'L/100' },
  consumption: { label: 'Litres', title: 'Top consumers', unit: 'L' },
  distance: { label: 'Distance', title: 'Top consumers', unit: 'km' },
} as const;

type Ranking = keyof typeof RANKINGS;
const CHOICES = Object.entries(RANKINGS).map(([value, { label }]) => ({ value: value as Ranking, label }));

/** The fleet's fuel in totals, and who uses most of it. */
export function FuelSummaryScreen() {
  const t = useT();
  const [ranking, setRanking] = useState<Ranking>('avg_consumption');
  // Each is worth showing without the other.
  const totals = useLoad(useScopeKey('totals'), getFuelOverview);
  const consumers = useLoad(useScopeKey('consumers'), () => getTopConsumers(ALL));
  const overview = totals.data;
  const sorted = [...(consumers.data ?? [])].sort((one, other) => other[ranking] - one[ranking]);
  const reload = () => {
    totals.reload();
    consumers.reload();
  };
  return (
    <Screen
      title={t('Fuel summary')}
      subtitle={consumers.data && `${fmtAmount(sorted.length)} ${t('vehicles')} · ${t('Last 7 days')}`}
      align="start"
      onRefresh={reload}
      refreshing={totals.loading || consumers.loading}
      actions={<FavoriteButton fav={makeFav('FuelSummary')} />}
      bar={
        <>
          <IotScopeBar />
          <StatBand
            items={[
              { label: 'Litres', value: fmtAmount(overview?.consumption), color: IOT_COLORS.fuel },
              { label: 'Km', value: fmtAmount(overview?.distance), color: IOT_COLORS.blue },
              {
                label: 'Below threshold',
                value: fmtAmount(overview?.low_fuel),
                color: overview?.low_fuel ? IOT_COLORS.bad : undefined,
              },
            ]}
          />
        </>
      }
      scroll={false}
    >
      <LoadedList
        // Totals that are old are marked as well; without any the consumers stand alone.
        of={{ ...consumers, failed: consumers.failed ?? (overview && totals.failed), reload }}
        rows={sorted}
        keyOf={({ vindex }) => vindex}
        header={
          <View style={styles.header}>
            {/* Totals that are still on their way have their place, so that nothing moves under a finger. */}
            {(overview || (totals.loading && consumers.data)) && <Totals of={overview} />}
            {sorted.length > 0 && (
              <>
                <ChipRow options={CHOICES} value={ranking} onChange={setRanking} scroll={false} />
                <Highest of={sorted} by={ranking} />
                <SectionTitle title={t('Per vehicle')} />
                <Text variant="caption" tone="quiet">
                  {t('Distance · litres · litres per 100 km. Tap a line for its tank graph.')}
                </Text>
              </>
            )}
          </View>
        }
        renderItem={(consumer) => <ConsumerRow of={consumer} />}
        withReason
        empty={
          <Empty
            glyph={IOT_GLYPHS.fuel}
            title={t('No data')}
            subtitle={t('No vehicle has reported fuel consumption yet.')}
          />
        }
      />
    </Screen>
  );
}

function Totals({ of }: { of: FuelOverview | undefined }) {
  const t = useT();
  const average = of && of.distance > 0 ? (of.consumption / of.distance) * 100 : undefined;
  return (
    <Block title={t('Fleet totals')}>
      <View>
        <InfoRow label="Vehicles tracked" value={fmtAmount(of?.cnt)} />
        <InfoRow label="Consumption" value={litres(of?.consumption)} />
        <InfoRow label="Distance" value={kilometres(of?.distance)} />
        <InfoRow label="Average¦the mean value" value={fmtAmount(average, { decimals: 1, unit: 'L/100 km' })} />
        <InfoRow label="Refills" value={of ? `${fmtAmount(of.refills)} · ${litres(of.refill_liters)}` : '—'} />
        <InfoRow
          label="Losses"
          value={of ? `${fmtAmount(of.losses)} · ${litres(of.loss_liters)}` : '—'}
          color={of?.losses ? IOT_COLORS.bad : undefined}
        />
      </View>
    </Block>
  );
}

function Highest({ of, by }: { of: readonly TopConsumer[]; by: Ranking }) {
  const t = useT();
  const { title, unit } = RANKINGS[by];
  const rows = of.slice(0, RANKED).map((consumer) => ({ label: vehicleLabel(consumer), value: consumer[by] }));
  return (
    <Block title={t(title)}>
      <RankBars rows={rows} color={IOT_COLORS.fuel} unit={unit} />
    </Block>
  );
}

function ConsumerRow({ of }: { of: TopConsumer }) {
  const { vindex, tag, distance, consumption, avg_consumption } = of;
  return (
    <ListRow
      title={vehicleLabel({ vindex, tag })}
      subtitle={`${kilometres(distance)} · ${litres(consumption)}`}
      detail={avg_consumption ? fmtAmount(avg_consumption, { decimals: 1 }) : '—'}
      onPress={() => navigate('TankGraph', { vindex, tag })}
    />
  );
}

const styles = StyleSheet.create({ header: { padding: 16, gap: 12 } });
