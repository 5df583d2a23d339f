import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { formatDate } from '@/core/time/days';
import { fmtDate, IconButton, SearchField, Text, UI_GLYPHS, useTones } from '@/kit';
import { dateTimePicker } from '@/platform/date_time_picker';

interface RangeBarProps {
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
  onChange: (from: string, to: string) => void;
  search: string;
  onSearch: (search: string) => void;
  loading: boolean;
  onRefresh: () => void;
}

/** Days and vehicles of the list. */
export function RangeBar({ from, to, onChange, search, onSearch, loading, onRefresh }: RangeBarProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  return (
    <View style={{ backgroundColor: colors.surface }}>
      <View style={styles.days}>
        <Icon name="clock" size={16} color={quiet} />
        <Day title={t('Start date')} day={from} onChange={(day) => onChange(day, to)} />
        <Text tone="quiet">—</Text>
        <Day title={t('End date')} day={to} onChange={(day) => onChange(from, day)} />
      </View>
      <View style={[styles.vehicles, { borderBottomColor: colors.divider }]}>
        <View style={styles.search}>
          <SearchField value={search} onChange={onSearch} placeholder={t('Vehicle...')} />
        </View>
        {loading ? (
          <View accessible accessibilityRole="progressbar" accessibilityLabel={t('Loading')} style={styles.busy}>
            <ActivityIndicator size="small" color={tint} />
          </View>
        ) : (
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" size={17} color={quiet} onPress={onRefresh} />
        )}
      </View>
    </View>
  );
}

function Day({ title, day, onChange }: { title: string; day: string; onChange: (day: string) => void }) {
  const t = useT();
  const { isDark } = useTheme();
  const { colors } = useTones();
  const date = new Date(`${day}T00:00`);
  const choose = async () => {
    const chosen = await dateTimePicker.ask({
      mode: 'date',
      value: date,
      latest: new Date(),
      dark: isDark,
      texts: { title, accept: t('OK'), dismiss: t('Cancel') },
    });
    if (chosen) onChange(formatDate(chosen));
  };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}: ${fmtDate(date)}`}
      onPress={choose}
      style={({ pressed }) => [styles.day, { borderColor: colors.border }, pressed && styles.pressed]}
    >
      <Text variant="small" weight="semibold" style={styles.date}>
        {fmtDate(date)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingTop: 6 },
  day: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 10, borderWidth: 1, borderRadius: 10 },
  pressed: { opacity: 0.6 },
  date: { fontVariant: ['tabular-nums'] },
  vehicles: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  // Its own line lies on that of the row.
  search: { flex: 1, minWidth: 0, marginBottom: -StyleSheet.hairlineWidth },
  busy: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
