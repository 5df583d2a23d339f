import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import {
  Block,
  Empty,
  fmtAmount,
  ListRow,
  LoadedView,
  Panel,
  Pill,
  Pills,
  Screen,
  SectionTitle,
  Text,
  useTones,
} from '@/kit';
import { BarChart, LineChart } from '@/kit/figures/charts';
import { RankBars } from '@/kit/figures/rank_bars';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import {
  getFuelLevels,
  getLowFuelVehicles,
  getTopConsumers,
  getWeeklyStats,
  type FuelLevelBands,
  type LowFuelVehicle,
  type TopConsumer,
  type WeeklyFuelStat,
} from '../api/widget';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { LEVELS, seriesOf } from './fuel_charts';

const MOST_CONSUMERS = 10;
const MOST_LOW = 100;
/** Percent. */
const NEARLY_EMPTY = 10;

interface Figures {
  stats: WeeklyFuelStat[];
  levels?: FuelLevelBands;
  consumers: TopConsumer[];
  low: LowFuelVehicle[];
}

/** What can't be read stays as it was `shown`, or is left out, unless nothing is left to show. */
async function readFigures(shown?: Figures | null): Promise<Figures | null> {
  const [stats, levels, consumers, low] = await Promise.allSettled([
    getWeeklyStats(),
    getFuelLevels(),
    getTopConsumers(MOST_CONSUMERS),
    getLowFuelVehicles(MOST_LOW),
  ]);
  const known = valueOf(levels) ?? shown?.levels;
  const figures = {
    stats: valueOf(stats) ?? shown?.stats ?? [],
    // Without any measured tank all bands are empty.
    levels: known && LEVELS.some(({ band }) => known[band] > 0) ? known : undefined,
    consumers: valueOf(consumers) ?? shown?.consumers ?? [],
    low: valueOf(low) ?? shown?.low ?? [],
  };
  if (figures.stats.length || figures.levels || figures.consumers.length) return figures;
  const failed = [stats, levels, consumers, low].find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
  return null;
}

const valueOf = <T,>(result: PromiseSettledResult<T>) => (result.status === 'fulfilled' ? result.value : undefined);

/** The fleet's last days of fuel side by side. */
export function FuelChartsScreen() {
  const t = useT();
  const figures = useLoad(useScopeKey(), readFigures);
  return (
    <Screen
      title={t('Consumption graphs')}
      align="start"
      onRefresh={figures.reload}
      refreshing={figures.loading}
      actions={<FavoriteButton fav={makeFav('FuelCharts')} />}
      bar={<IotScopeBar />}
    >
      <LoadedView
        of={figures}
        withReason
        empty={
          <Empty
            glyph={IOT_GLYPHS.fuel}
            title={t('No data')}
            subtitle={t('Nothing has been aggregated for this account yet.')}
          />
        }
      >
        {({ stats, levels, consumers, low }) => (
          <>
            {stats.length > 0 && <Days stats={stats} />}
            {levels && <Levels of={levels} />}
            {consumers.length > 0 && (
              <Block title={t('Top consumers')}>
                <RankBars
                  rows={consumers.map((one) => ({ label: vehicleLabel(one), value: one.consumption }))}
                  color={IOT_COLORS.fuel}
                  unit="L"
                />
              </Block>
            )}
            {low.length > 0 && <LowVehicles vehicles={low} />}
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

function Days({ stats }: { stats: readonly WeeklyFuelStat[] }) {
  const t = useT();
  const { labels, consumption, distance, ratio } = seriesOf(stats);
  const bars = { labels, format: (value: number) => fmtAmount(value), showValues: true };
  return (
    <>
      <Block title={t('Consumption (L)')}>
        <BarChart {...bars} label="Consumption (L)" series={[{ values: consumption, color: IOT_COLORS.fuel }]} />
      </Block>
      {ratio.values.length > 1 && (
        <Block title={t('Litres per 100 km')}>
          <LineChart
            label="Litres per 100 km"
            series={[{ values: ratio.values, color: IOT_COLORS.blue }]}
            labels={ratio.labels}
            height={140}
          />
          <Text variant="caption" tone="quiet">
            {t('Litres alone follow the distance driven; this ratio is what reveals a drift.')}
          </Text>
        </Block>
      )}
      <Block title={t('Distance (km)')}>
        <BarChart {...bars} label="Distance (km)" series={[{ values: distance, color: IOT_COLORS.plain }]} />
      </Block>
    </>
  );
}

function Levels({ of }: { of: FuelLevelBands }) {
  const t = useT();
  const counts = LEVELS.map(({ band }) => of[band]);
  const total = counts.reduce((sum, count) => sum + count, 0);
  return (
    <Block title={t('Level distribution')} pill={{ title: String(total), color: IOT_COLORS.fuel }}>
      <BarChart
        label="Level distribution"
        series={[{ values: counts, color: IOT_COLORS.blue }]}
        labels={LEVELS.map(({ label }) => t(label))}
        showValues
      />
      <Pills>
        {LEVELS.map(({ band, label, color }) => (
          <Pill key={band} title={`${t(label)} ${of[band]}`} color={color} />
        ))}
      </Pills>
    </Block>
  );
}

function LowVehicles({ vehicles }: { vehicles: readonly LowFuelVehicle[] }) {
  const t = useT();
  const { ink } = useTones();
  return (
    <>
      <SectionTitle title={t('Below threshold')} />
      <Panel>
        {vehicles.map(({ vindex, tag, fuel, remaining_liters, tank_capacity }) => (
          <ListRow
            key={vindex}
            title={vehicleLabel({ vindex, tag })}
            subtitle={`${fmtAmount(remaining_liters)} / ${fmtAmount(tank_capacity, { unit: 'L' })}`}
            right={
              <Text weight="bold" color={ink(fuel <= NEARLY_EMPTY ? IOT_COLORS.bad : IOT_COLORS.warning)}>
                {`${Math.round(fuel)}%`}
              </Text>
            }
            onPress={() => navigate('TankGraph', { vindex, tag })}
          />
        ))}
      </Panel>
    </>
  );
}
