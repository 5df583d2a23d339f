import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CATEGORY_COLORS, CATEGORY_LABELS, type AlarmCategory, type AlarmType } from '@/core/notifications/alarm_types';
import { agreeToEffects } from '@/core/state/effects';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import { SwitchMark } from '../alerts/parts';
import type { AlarmChoice } from './alarm_choice';

interface CategorySectionProps {
  category: AlarmCategory;
  types: readonly AlarmType[];
  enabled: ReadonlySet<number>;
  choice: AlarmChoice;
}

/** The alarm types of one category, each with its switch. */
export function CategorySection({ category, types, enabled, choice }: CategorySectionProps) {
  const t = useT();
  const { colors } = useTones();
  const color = CATEGORY_COLORS[category];
  const label = t(CATEGORY_LABELS[category]);
  const codes = types.map(({ code }) => code);
  const on = codes.filter((code) => enabled.has(code)).length;
  const all = on === codes.length;
  const { write } = useWrite();
  const disable = () =>
    write(async (agree) => {
      // The question has room for a few: an SOS must be among them.
      const isCritical = ({ priority }: AlarmType) => priority === 'critical';
      const worstFirst = [...types].sort((one, other) => Number(isCritical(other)) - Number(isCritical(one)));
      const silence = {
        says: t('Nobody in this account will be notified of these alarms any more'),
        names: worstFirst.map(({ name }) => t(name)),
      };
      const question = { title: t('Disable'), text: label, accept: t('Disable') };
      choice.disable(codes, await agreeToEffects(agree, question, [silence]));
    });
  return (
    <View>
      <Pressable
        accessibilityRole="checkbox"
        accessibilityLabel={`${label}: ${on}/${codes.length}`}
        aria-checked={all || (on > 0 ? 'mixed' : false)}
        onPress={() => (all ? disable() : choice.enable(codes))}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text variant="caption" weight="bold" tone="quiet" style={styles.title}>
          {label}
        </Text>
        <Text variant="caption" weight="bold" style={[styles.count, { backgroundColor: colors.surface }]}>
          {`${on}/${codes.length}`}
        </Text>
      </Pressable>
      <View style={[styles.card, { backgroundColor: colors.card }]}>
        {types.map((type, position) => (
          <TypeRow
            key={type.code}
            type={type}
            color={color}
            on={enabled.has(type.code)}
            first={position === 0}
            onChange={(is) => choice.turn(type.code, is)}
          />
        ))}
      </View>
    </View>
  );
}

interface TypeRowProps {
  type: AlarmType;
  color: string;
  on: boolean;
  first: boolean;
  onChange: (on: boolean) => void;
}

function TypeRow({ type, color, on, first, onChange }: TypeRowProps) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={t(type.name)}
      aria-checked={on}
      onPress={() => onChange(!on)}
      style={({ pressed }) => [
        styles.row,
        !first && { borderTopColor: colors.divider, borderTopWidth: StyleSheet.hairlineWidth },
        pressed && styles.pressed,
      ]}
    >
      <Icon name={type.icon} size={17} color={ink(type.color)} style={styles.icon} />
      <Text numberOfLines={2} style={styles.name}>
        {t(type.name)}
      </Text>
      {type.priority === 'critical' && (
        <View style={styles.critical}>
          <Text allowFontScaling={false} variant="note" weight="heavy" tone="white">
            !
          </Text>
        </View>
      )}
      <SwitchMark on={on} color={color} size={24} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 4 },
  pressed: { opacity: 0.6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  title: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.4 },
  count: {
    fontVariant: ['tabular-nums'],
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 10,
    overflow: 'hidden',
  },
  card: { borderRadius: 14, paddingHorizontal: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  icon: { width: 22, textAlign: 'center' },
  name: { flex: 1 },
  critical: {
    width: 16,
    height: 16,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.darkRed,
  },
});
