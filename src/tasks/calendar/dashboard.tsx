import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Figure, Panel, RateBar, Text, useTones } from '@/kit';
import { Donut } from '@/kit/figures/ring';

import { STATUS_COLORS, type TaskStatus, type TaskSummary } from '../shared/metrics';

/** The open tasks, the most urgent first. */
const STATES = [
  { status: 'overdue', label: 'Overdue' },
  { status: 'today', label: 'Today' },
  { status: 'soon', label: 'Soon' },
  { status: 'upcoming', label: 'Upcoming' },
  { status: 'ongoing', label: 'Ongoing' },
] as const satisfies readonly { status: TaskStatus; label: string }[];

interface TasksDashboardProps {
  summary: TaskSummary;
  /** The state to which the list is narrowed. */
  filter: TaskStatus | undefined;
  onFilter: (status: TaskStatus | undefined) => void;
}

/** How the tasks stand as a whole; each state narrows the list to its tasks. */
export function TasksDashboard({ summary, filter, onFilter }: TasksDashboardProps) {
  const t = useT();
  const { tint } = useTones();
  const parts = STATES.map(({ status, label }) => ({ label, value: summary[status], color: STATUS_COLORS[status] }));
  return (
    <Panel style={styles.panel}>
      <View style={styles.whole}>
        <Donut label="Open tasks" parts={parts} size={104} stroke={13}>
          <Text maxFontSizeMultiplier={1.3} variant="hero" weight="heavy">
            {parts.reduce((sum, { value }) => sum + value, 0)}
          </Text>
          <Text maxFontSizeMultiplier={1.3} variant="tiny" weight="bold" tone="quiet" style={styles.capitals}>
            {t('Open')}
          </Text>
        </Donut>
        <View style={styles.completion}>
          <Text variant="note" weight="bold" tone="quiet" style={styles.capitals}>
            {t('Overall completion')}
          </Text>
          <Text variant="headline" weight="heavy">{`${summary.avgCompletion}%`}</Text>
          <RateBar label="Overall completion" rate={summary.avgCompletion} color={tint} height={7} />
          {summary.done > 0 ? (
            <Text variant="caption" tone="quiet">
              {`${summary.done} ${t('completed¦tasks, after their number')}`}
            </Text>
          ) : null}
        </View>
      </View>
      <View role="radiogroup" style={styles.states}>
        {STATES.map(({ status, label }) => (
          <StateButton
            key={status}
            label={label}
            count={summary[status]}
            color={STATUS_COLORS[status]}
            chosen={filter === status}
            onPress={() => onFilter(filter === status ? undefined : status)}
          />
        ))}
      </View>
    </Panel>
  );
}

interface StateButtonProps {
  label: TextKey;
  count: number;
  color: string;
  chosen: boolean;
  onPress: () => void;
}

/** Narrower than a chip, so that all five stand side by side on a phone. */
function StateButton({ label, count, color, chosen, onPress }: StateButtonProps) {
  const t = useT();
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={`${t(label)}: ${count}`}
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.state,
        { borderColor: chosen ? color : `${color}40` },
        chosen && { backgroundColor: `${color}22` },
        pressed && styles.pressed,
      ]}
    >
      <Figure asWritten label={label} value={count} color={color} style={styles.figure} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  panel: { margin: 12, marginBottom: 0, padding: 12, gap: 12 },
  whole: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  completion: { flex: 1, gap: 4 },
  capitals: { textTransform: 'uppercase', letterSpacing: 0.4 },
  states: { flexDirection: 'row', gap: 4 },
  state: { flexGrow: 1, flexShrink: 1, minWidth: 0, minHeight: 44, borderWidth: 1, borderRadius: 10 },
  figure: { paddingHorizontal: 0 },
  pressed: { opacity: 0.5 },
});
