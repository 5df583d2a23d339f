import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import type { CarLockStatus } from '@/fleet/api/commands';
import { FEATURE_COLORS } from '@/fleet/shared/colors';
import { useCommandQuestion } from '@/fleet/shared/command_question';
import { Text, TONES, useTones } from '@/kit';

import { useCarLock } from './car_lock';
import { ALARM_BUTTONS } from './catalogue';
import { CommandTile, useColumns } from './tile';

const LABELS = ALARM_BUTTONS.map(({ label }) => label);
const SILENT = { silent: 'No response from device' };

interface CarAlarmPanelProps {
  vindex: number;
  tag: string;
  fitted: boolean;
}

/** The vehicle's car-alarm unit; greyed out where it has none. */
export function CarAlarmPanel({ vindex, tag, fitted }: CarAlarmPanelProps) {
  const t = useT();
  const { colors } = useTones();
  const ask = useCommandQuestion(vindex, tag);
  const columns = useColumns(LABELS);
  const { status, running, perform } = useCarLock(fitted ? vindex : null, tag, SILENT);

  const press = ({ task, question, done }: (typeof ALARM_BUTTONS)[number]) =>
    perform(task, {
      ask: question ? { title: t('Confirmation'), text: ask(t(question)), danger: true } : undefined,
      tell: { title: t('Command sent'), text: t(done) },
    });
  return (
    <View
      style={[styles.panel, { backgroundColor: colors.surface, borderColor: colors.border }, !fitted && styles.absent]}
    >
      <View style={styles.header}>
        <Icon name="car_lock" size={20} color={FEATURE_COLORS.centralLock} />
        <Text accessibilityRole="header" variant="large" weight="bold" style={styles.title}>
          {t('Car Alarm')}
        </Text>
        {!fitted && (
          <Text
            variant="note"
            weight="semibold"
            tone="quiet"
            style={[styles.badge, { backgroundColor: colors.surfaceSecondary }]}
          >
            {t('Not installed')}
          </Text>
        )}
        {status && <Armed isOn={status.armed === 1} />}
      </View>
      {status && <Indicators status={status} />}
      <View style={styles.buttons}>
        {ALARM_BUTTONS.map((button) => (
          <CommandTile
            key={button.task}
            columns={columns}
            label={button.label}
            icon={button.icon}
            color={button.color}
            running={running.includes(button.task)}
            disabled={!fitted || running.includes(button.task)}
            onPress={() => press(button)}
          />
        ))}
      </View>
    </View>
  );
}

function Armed({ isOn }: { isOn: boolean }) {
  const t = useT();
  const { ink } = useTones();
  const color = isOn ? TONES.red : TONES.green;
  return (
    <View style={styles.armed}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text variant="small" weight="bold" color={ink(color)}>
        {t(isOn ? 'Armed' : 'Disarmed')}
      </Text>
    </View>
  );
}

function Indicators({ status }: { status: CarLockStatus }) {
  const alert = (isOn: number) => (isOn === 1 ? TONES.red : TONES.green);
  return (
    <View style={styles.indicators}>
      <LcaIndicator label="Engine" isOn={status.engine === 1} color={status.engine === 1 ? TONES.green : TONES.gray} />
      <LcaIndicator label="Door" isOn={status.door === 1} color={alert(status.door)} />
      <LcaIndicator label="Hood" isOn={status.hood === 1} color={alert(status.hood)} />
      <LcaIndicator label="Siren" isOn={status.siren === 1} color={alert(status.siren)} />
    </View>
  );
}

function LcaIndicator({ label, isOn, color }: { label: TextKey; isOn: boolean; color: string }) {
  const t = useT();
  const { ink } = useTones();
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${t(label)}: ${isOn ? 'ON' : 'OFF'}`}
      style={[styles.indicator, { backgroundColor: `${color}15`, borderColor: `${color}40` }]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} variant="note" weight="semibold" color={ink(color)}>
        {t(label)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { padding: 12, gap: 10, borderWidth: StyleSheet.hairlineWidth, borderRadius: 14 },
  absent: { opacity: 0.45, pointerEvents: 'none' },
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { flexGrow: 1 },
  badge: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: 8 },
  armed: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  indicators: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  indicator: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 8,
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -6 },
});
