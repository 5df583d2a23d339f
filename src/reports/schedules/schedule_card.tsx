/*
 * Draws one scheduled report as a card, with its rhythm and recipients and a button each for
 * switching and deleting it. It holds no state: what it shows comes from the schedule passed in,
 * and presses go to the caller's handlers. The switch therefore moves only when the caller passes
 * a changed schedule, and `busy` locks both buttons until then.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { repeatLabel, type MailReport } from '../api/mail_reports';
import { getReportByClass } from '../catalog/catalog';

interface ScheduleCardProps {
  schedule: MailReport;
  /** A change of it is on its way. */
  busy: boolean;
  /**
   * Isn't told the new state, so the caller has to work it out from the schedule.
   */
  onToggle: () => void;
  onDelete: () => void;
}

export function ScheduleCard({ schedule, busy, onToggle, onDelete }: ScheduleCardProps) {
  const t = useT();
  const { colors, quiet, ink, error } = useTones();
  // `time` is shown without its seconds, 08:00:00 as 08:00, and an empty format reads PDF.
  const { active, repeated, time, format, maillist } = schedule;
  // A class that the catalogue doesn't know leaves the card without a sign.
  const report = getReportByClass(schedule.class);
  const name = schedule.name || schedule.class;
  // A rhythm without a label of its own is given in days: 28 reads "Monthly", 14 reads "14 days".
  const named = repeatLabel(repeated);
  const frequency = named ? t(named) : `${repeated} ${t('days')}`;
  // Pressable calls this with its pressed state. Busy dims the button as a press does, since
  // `disabled` by itself doesn't change how a Pressable looks.
  const button = ({ pressed }: { pressed: boolean }) => [styles.button, (pressed || busy) && styles.dimmed];
  return (
    <View style={[styles.card, { backgroundColor: colors.surface, borderColor: colors.divider }]}>
      <View style={styles.line}>
        {report && <Sign glyph={report.glyph} color={report.color} />}
        <View style={styles.texts}>
          <Text numberOfLines={1} variant="large" weight="bold">
            {name}
          </Text>
          <Text variant="caption" tone="quiet">
            {[frequency, time.slice(0, 5), format.toUpperCase() || 'PDF'].join(' · ')}
          </Text>
        </View>
      </View>
      <Text variant="caption" tone="quiet">
        {maillist}
      </Text>
      <View style={[styles.buttons, { borderTopColor: colors.divider }]}>
        <Pressable
          accessibilityRole="switch"
          accessibilityLabel={`${t('Active')}: ${name}`}
          aria-checked={active !== 0}
          aria-busy={busy}
          disabled={busy}
          onPress={onToggle}
          style={button}
        >
          <View style={[styles.dot, { backgroundColor: active ? TONES.darkGreen : TONES.gray }]} />
          <Text variant="small" weight="semibold" color={active ? ink(TONES.darkGreen) : quiet}>
            {t(active ? 'Active' : 'Inactive')}
          </Text>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Delete')}: ${name}`}
          disabled={busy}
          onPress={onDelete}
          style={button}
        >
          <Icon glyph={UI_GLYPHS.del} size={15} color={error} />
          <Text variant="small" weight="semibold" tone="error">
            {t('Delete')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * The buttons are at least 44 high and wide, so they stay easy to hit though their text is small.
 * In `texts`, flex 1 with minWidth 0 lets the column shrink, so a long name is cut to one line
 * instead of widening the row.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: 12,
    marginTop: 12,
    paddingHorizontal: 14,
    paddingTop: 12,
    gap: 8,
    borderWidth: 1,
    borderRadius: 12,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', borderTopWidth: StyleSheet.hairlineWidth },
  button: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44, minWidth: 44, paddingHorizontal: 4 },
  dimmed: { opacity: 0.5 },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
