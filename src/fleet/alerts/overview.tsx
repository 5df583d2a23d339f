/*
 * Draws the bar that opens the overview of alarms and the chips that choose among their types.
 * Neither keeps state: the parent passes `expanded` and `codes` in and hears of presses through
 * the callbacks. An empty choice stands for all types throughout, in how the chips look as well as
 * in what "Show all" sends.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { atLeast, Chip, fmtAmount, Text, TONES, useTones } from '@/kit';

import { alarmTypeColor, type AlertsInfoRow } from '../api/alarms';
import { CountBadge, SwitchMark } from './parts';

interface OverviewBarProps {
  count: number;
  /** Among which was counted, where there are more. */
  of?: string;
  /**
   * Turns the arrow and tells screen readers the state; what opens below the bar is up to the
   * parent.
   */
  expanded: boolean;
  onPress: () => void;
}

export function OverviewBar({ count, of, expanded, onPress }: OverviewBarProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  // A given `of` means that there are more alarms than were counted, so atLeast is told to treat
  // the number as a lower bound. The badge and the spoken label share the result.
  const shown = atLeast(fmtAmount(count), of !== undefined);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Alerts overview')}: ${shown}`}
      aria-expanded={expanded}
      onPress={onPress}
      style={({ pressed }) => [
        styles.bar,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface, borderBottomColor: colors.divider },
      ]}
    >
      <Icon name="warning" size={18} color={count ? TONES.amber : TONES.gray} />
      <View style={styles.title}>
        <Text weight="bold">{t('Alerts overview')}</Text>
        {of && (
          <Text variant="caption" tone="quiet">
            {of}
          </Text>
        )}
      </View>
      <CountBadge count={shown} color={count ? undefined : TONES.gray} />
      <Icon name={expanded ? 'arrow-down' : 'arrow-right1'} size={14} color={quiet} />
    </Pressable>
  );
}

interface TypeChipsProps {
  /**
   * Its order is that of the chips; `aid` serves as their key, so no code may occur twice.
   */
  summary: readonly AlertsInfoRow[];
  /** Chosen codes, in the order of their choice; none for all. */
  codes: readonly number[];
  /**
   * Gets the whole new choice, not the code that was pressed.
   */
  onChange: (codes: readonly number[]) => void;
}

/** The types of alarm with their totals; pressing them chooses which ones the list holds. */
export function TypeChips({ summary, codes, onChange }: TypeChipsProps) {
  const t = useT();
  const { colors, tint } = useTones();
  // Builds a new array and leaves the prop as it is. With [301, 300], pressing 300 gives [301] and
  // pressing 720 gives [301, 300, 720]. From the empty choice, where all look chosen, pressing 301
  // gives [301] and so switches the others off; pressing it again returns to all.
  const toggle = (code: number) =>
    onChange(codes.includes(code) ? codes.filter((one) => one !== code) : [...codes, code]);
  // The least height grows by 56 with a choice, from 68 to 124: just the room of "Show all", 44
  // high with margins of 6 above and below.
  return (
    <View
      style={[
        styles.area,
        { backgroundColor: colors.surface, borderBottomColor: colors.divider, minHeight: codes.length ? 124 : 68 },
      ]}
    >
      <ScrollView style={styles.types} contentContainerStyle={styles.chips}>
        {summary.map(({ aid, name, total, type }) => {
          const color = alarmTypeColor(type);
          const isOn = !codes.length || codes.includes(aid);
          return (
            <Chip
              key={aid}
              variant="tile"
              title={name}
              count={total}
              color={color}
              chosen={isOn}
              onPress={() => toggle(aid)}
            >
              <SwitchMark on={isOn} color={color} />
            </Chip>
          );
        })}
      </ScrollView>
      {codes.length > 0 && (
        <Pressable
          accessibilityRole="button"
          onPress={() => onChange([])}
          style={({ pressed }) => [styles.all, { borderColor: tint }, pressed && styles.pressed]}
        >
          <Icon name="cross" size={11} color={tint} />
          <Text variant="caption" weight="bold" tone="tint">
            {t('Show all')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * A ScrollView grows by default, so `types` sets flexGrow to 0 to take no more than its chips
 * need. Its flexShrink lets the chips scroll once `area` reaches 280, which keeps "Show all" in
 * view beneath them.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1 },
  // Where room is short, such as above a keyboard, the chips give way before the list does.
  area: { flexGrow: 0, flexShrink: 1000, maxHeight: 280, borderBottomWidth: StyleSheet.hairlineWidth },
  types: { flexGrow: 0, flexShrink: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 12 },
  all: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    alignSelf: 'center',
    marginVertical: 6,
    minHeight: 44,
    paddingHorizontal: 20,
    borderWidth: 1,
    borderRadius: 12,
  },
  pressed: { opacity: 0.6 },
});
