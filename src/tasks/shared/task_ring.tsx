import type { TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Ring } from '@/kit/figures/ring';

interface TaskRingProps {
  /** What the share is of, for a screen reader. */
  label: TextKey;
  /** Percent. */
  rate: number;
  color: string;
  /** Of what the task falls due by; see `computeTaskMetrics`. */
  glyph: GlyphName;
  size?: number;
  stroke?: number;
}

/** How far a task has come, around the sign of what it falls due by. */
export function TaskRing({ label, rate, color, glyph, size = 46, stroke = 5 }: TaskRingProps) {
  return (
    <Ring label={label} rate={rate} color={color} size={size} stroke={stroke}>
      <Icon name={glyph} size={size * 0.4} color={color} />
    </Ring>
  );
}
