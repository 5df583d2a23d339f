import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Icon } from '@/core/theme/icon';
import { Block, Empty, IconButton, InfoRow, LoadedList, Look, SectionTitle, Text, UI_GLYPHS, useTones } from '@/kit';
import { LineChart } from '@/kit/figures/charts';

import { listCalibration, type CalibrationPoint } from '../../api/calibration';
import type { TankProfile } from '../../api/profiles';
import { IOT_COLORS, IOT_GLYPHS } from '../../kit';
import { PointRow } from '../point_row';
import { endsOf, readingText } from '../points';
import { Probe } from '../probe';
import { TankPage, useTankChoice } from '../tank_page';
import { healthOf } from './curve_health';

const CURVE_LOOK = { accent: IOT_COLORS.teal };

/** A tank's calibration table as a curve, with what is wrong with it. */
export function TankCurveScreen({ route, navigation }: ScreenProps<'TankCurve'>) {
  const t = useT();
  const tank = useTankChoice(route.params?.tank_profile_id);
  const loaded = useLoad(tank.id || null, () => listCalibration(tank.id));
  useReloadOnFocus(loaded);
  const points = loaded.data ?? [];
  const falls = healthOf(points)?.falls ?? 0;
  const edit = () => navigation.navigate('IotCalibration', { tank_profile_id: tank.id });

  return (
    <TankPage
      title={t('Tank profile')}
      tank={tank}
      figures={[
        { label: 'Points', value: loaded.data?.length ?? '—', color: IOT_COLORS.teal },
        { label: 'Capacity', value: tank.profile ? `${tank.profile.capacity_liters} L` : '—', color: IOT_COLORS.fuel },
        { label: 'Decreasing', value: loaded.data ? falls : '—', color: falls ? IOT_COLORS.bad : undefined },
      ]}
      actions={<IconButton glyph={UI_GLYPHS.edit} label="Edit" disabled={!tank.id} onPress={edit} />}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
    >
      <LoadedList
        of={loaded}
        withReason
        keyOf={({ id }) => id}
        header={
          points.length ? (
            <Look value={CURVE_LOOK}>
              <View style={styles.blocks}>
                <Curve points={points} />
                <Health points={points} profile={tank.profile} />
                <Probe tank={tank} points={loaded.data} />
                <SectionTitle title={t('Points')} />
              </View>
            </Look>
          ) : undefined
        }
        renderItem={(_, position) => <PointRow points={points} position={position} />}
        empty={
          <Empty
            glyph={IOT_GLYPHS.profile}
            title={t('No calibration point')}
            subtitle={t('This tank profile has no curve yet. Open the calibration screen to build one.')}
          />
        }
      />
    </TankPage>
  );
}

function Curve({ points }: { points: readonly CalibrationPoint[] }) {
  const t = useT();
  return (
    <Block title={t('Volume against sensor reading')}>
      <LineChart
        label="Volume against sensor reading"
        series={[{ values: points.map(({ volume_liters }) => volume_liters) }]}
        labels={points.map(({ sensor_value }) => readingText(sensor_value))}
        format={(litres) => `${Math.round(litres)} L`}
        height={190}
      />
      <Text variant="note" tone="quiet">
        {t('Horizontal: raw reading. Vertical: litres.')}
      </Text>
    </Block>
  );
}

function Health({ points, profile }: { points: readonly CalibrationPoint[]; profile: TankProfile | undefined }) {
  const t = useT();
  const capacity = profile?.capacity_liters;
  const health = healthOf(points, capacity);
  const ends = endsOf(points);
  if (!health || !ends) return null;
  const { falls, hasGap, isLine, missesCapacity } = health;
  return (
    <Block title={t('Curve health')}>
      {falls ? (
        <Verdict
          color={IOT_COLORS.bad}
          text={`${falls} ${t('point(s) go down while the reading goes up — the interpolation will be wrong there.')}`}
        />
      ) : (
        <Verdict color={IOT_COLORS.good} text={t('The curve rises steadily.')} />
      )}
      {hasGap && (
        <Verdict
          color={IOT_COLORS.warning}
          text={t('One interval covers more than a third of the range: that zone was never measured.')}
        />
      )}
      {isLine && (
        <Verdict
          color={IOT_COLORS.warning}
          text={t('Two points describe a straight line only. A horizontal cylinder is not one.')}
        />
      )}
      <View>
        <InfoRow
          label="Sensor range"
          value={`${readingText(ends.low.sensor_value)} → ${readingText(ends.high.sensor_value)}`}
        />
        <InfoRow label="Full" value={`${ends.high.volume_liters} L`} />
      </View>
      {missesCapacity && (
        <Verdict
          color={IOT_COLORS.warning}
          text={`${t('The last point does not match the declared capacity of the profile.')} (${capacity} L)`}
        />
      )}
    </Block>
  );
}

function Verdict({ color, text }: { color: string; text: string }) {
  const { ink } = useTones();
  return (
    <View style={styles.verdict}>
      <Icon glyph={color === IOT_COLORS.good ? UI_GLYPHS.check : UI_GLYPHS.warning} size={15} color={ink(color)} />
      <Text variant="caption" color={ink(color)} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  blocks: { padding: 12, gap: 12 },
  verdict: { flexDirection: 'row', gap: 8 },
  text: { flex: 1, lineHeight: 17 },
});
