import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { RateBar, Text, useTones } from '@/kit';
import { laidOver, readable } from '@/kit/look/ink';

import type { TaskMetrics } from '../shared/metrics';
import { TaskRing } from '../shared/task_ring';

/** How the task will look in the calendar. */
export function TaskPreview({ metrics, name }: { metrics: TaskMetrics; name?: string }) {
  const t = useT();
  const { colors } = useTones();
  const { status, label, color, glyph, completionPct, timeProgress } = metrics;
  const isDated = timeProgress !== undefined;
  const caption = isDated ? 'Time to deadline' : completionPct > 0 || status === 'overdue' ? 'Completion' : 'Target';
  const rate = isDated ? Math.round(timeProgress * 100) : completionPct;
  const ground = laidOver(color, colors.surface, 0.13);
  return (
    <View style={[styles.card, { backgroundColor: ground, borderColor: `${color}55` }]}>
      <TaskRing label={caption} rate={rate} color={color} glyph={glyph} size={64} stroke={7} />
      <View style={styles.texts}>
        {name ? (
          <Text numberOfLines={1} variant="title" weight="bold">
            {name}
          </Text>
        ) : null}
        <Text variant="lead" weight="heavy" color={readable(color, ground)}>
          {label}
        </Text>
        <Text variant="caption" tone="quiet">
          {t(caption)}
        </Text>
        {isDated ? (
          <View aria-hidden>
            <RateBar label={caption} rate={rate} color={color} height={6} />
          </View>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 14, borderWidth: 1, borderRadius: 12 },
  texts: { flex: 1, minWidth: 0, gap: 4 },
});
