import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { Icon, type GlyphName } from '@/core/theme/icon';
import type { CarLockStatus, CarLockTask } from '@/fleet/api/commands';
import { FEATURE_COLORS } from '@/fleet/shared/colors';
import { useCommandQuestion } from '@/fleet/shared/command_question';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Loading, Screen, Text, TONES, useTones } from '@/kit';

import { Place } from '../shared/place';
import { useCarLock } from './car_lock';
import { CommandTile, useColumns } from './tile';

const TASKS: readonly { task: CarLockTask; label: TextKey; icon: GlyphName; color: string; asks?: boolean }[] = [
  { task: 'status', label: 'Status', icon: 'info1', color: TONES.blue },
  { task: 'arm', label: 'Arm¦the car alarm', icon: 'drivesafe', color: TONES.green },
  { task: 'disarm', label: 'Disarm', icon: 'blocked2', color: TONES.amber },
  { task: 'lockdoors', label: 'Lock doors', icon: 'lock', color: TONES.violet },
  { task: 'unlockdoors', label: 'Unlock doors', icon: 'lock-open', color: '#ec4899' },
  { task: 'siren', label: 'Siren', icon: 'volume-high', color: TONES.red },
  { task: 'kill', label: 'Kill engine', icon: 'xidle', color: TONES.darkRed, asks: true },
  { task: 'unkill', label: 'Restart engine', icon: 'engine', color: TONES.green, asks: true },
];

const LABELS = TASKS.map(({ label }) => label);

const INDICATORS = [
  { label: 'Ignition', flag: 'ignition' },
  { label: 'Door', flag: 'door' },
  { label: 'Hood', flag: 'hood' },
  { label: 'Armed', flag: 'armed' },
  { label: 'Siren', flag: 'siren' },
  { label: 'Engine', flag: 'engine' },
] as const;

const OPTIONS = { silent: 'Device Offline', alone: true };

/** The car alarm of one vehicle. */
export function CentralLockScreen({ route, navigation }: ScreenProps<'CentralLock'>) {
  const { vindex } = route.params;
  const tag = useVehicleName(route.params);
  const vehicle = useKeyName(vindex);
  if (tag === undefined) return <UnknownVehicle />;
  return (
    <Screen
      title={<VehicleTitle tag={tag} />}
      sign={<Icon name="radio-checked" size={18} color={FEATURE_COLORS.centralLock} />}
      onBack={() => navigation.goBack()}
      style={styles.page}
    >
      <CentralLock key={vehicle} vindex={vindex} tag={tag} />
    </Screen>
  );
}

function CentralLock({ vindex, tag }: { vindex: number; tag: string }) {
  const t = useT();
  const ask = useCommandQuestion(vindex, tag);
  const columns = useColumns(LABELS);
  const { status, loading, running, perform } = useCarLock(vindex, tag, OPTIONS);
  if (loading) return <Loading />;

  const sendCmd = ({ task, label, asks }: (typeof TASKS)[number]) =>
    perform(task, { ask: asks ? { title: t('Confirm'), text: ask(`${t(label)} ?`), accept: 'OK' } : undefined });
  return (
    <>
      {status && <Indicators status={status} />}
      <View style={styles.tasks}>
        {TASKS.map((each) => (
          <CommandTile
            key={each.task}
            columns={columns}
            label={each.label}
            icon={each.icon}
            color={each.color}
            running={running.includes(each.task)}
            disabled={running.length > 0}
            onPress={() => sendCmd(each)}
          />
        ))}
      </View>
      {status && <Unit status={status} />}
    </>
  );
}

function Indicators({ status }: { status: CarLockStatus }) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  return (
    <View style={[styles.card, styles.indicators, { backgroundColor: colors.surface }]}>
      {INDICATORS.map(({ label, flag }) => {
        const isOn = status[flag] === 1;
        return (
          <View
            key={flag}
            accessible
            role="img"
            accessibilityLabel={`${t(label)}: ${isOn ? 'ON' : 'OFF'}`}
            style={styles.indicator}
          >
            <View style={[styles.dot, { backgroundColor: isOn ? TONES.green : TONES.gray }]} />
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.2}
              variant="note"
              weight="semibold"
              color={isOn ? ink(TONES.green) : quiet}
            >
              {t(label)}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

function Unit({ status }: { status: CarLockStatus }) {
  const { colors } = useTones();
  const { location, version, serial = '', time } = status;
  return (
    <View style={[styles.card, { backgroundColor: colors.surface }]}>
      {location ? <Place raw={location} /> : null}
      {version ? (
        <Text variant="caption" tone="quiet">
          v{version} • SN: {serial}
        </Text>
      ) : null}
      <Text variant="caption" tone="quiet">
        {time}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 12 },
  card: { padding: 12, gap: 4, borderRadius: 14 },
  indicators: { flexDirection: 'row', paddingHorizontal: 4 },
  /** Each as wide as its word needs. */
  indicator: { flexGrow: 1, flexShrink: 1, alignItems: 'center', gap: 6 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  tasks: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
});
