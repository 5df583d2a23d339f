import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { CardText, Pill, Pills, RecordCard, Text, TONES, useTones } from '@/kit';

import type { SecurityRule } from '../api/security_rules';
import { RULE_ACCENT } from '../kit';
import { speedLabel, TRIGGERS } from './rule_choices';

const EVERYWHERE = 'tnv_web';
const PLACE_GLYPHS: readonly GlyphName[] = [EVERYWHERE, 'zone_delay', 'marker_add'];

/** Does not break at the end of a line. */
const whole = (text: string) => text.replaceAll('-', '\u2011').replaceAll(' ', '\u00a0');

interface RuleCardProps {
  rule: SecurityRule;
  onPress?: () => void;
  onLongPress?: () => void;
  hasLostPlace: boolean;
  /** It is being turned on or off. */
  turning: boolean;
  onTurn: () => void;
}

export function RuleCard({ rule, hasLostPlace, turning, onTurn, ...presses }: RuleCardProps) {
  const t = useT();
  const { quiet, error } = useTones();
  const { rule_name, geo_type, geo_name, geo_direction, active } = rule;
  const trigger = TRIGGERS.find(({ value }) => value === geo_direction);
  return (
    <RecordCard
      title={rule_name}
      sign={{ glyph: trigger?.glyph ?? 'problems_alert', color: active ? RULE_ACCENT : TONES.gray }}
      aside={<TurnButton name={rule_name} active={active} turning={turning} onPress={onTurn} />}
      {...presses}
    >
      <View style={styles.place}>
        <Icon glyph={PLACE_GLYPHS[geo_type] ?? EVERYWHERE} size={13} color={quiet} />
        <Text numberOfLines={1} variant="caption" style={styles.placeName}>
          {geo_name || t(trigger?.label)}
        </Text>
      </View>
      {hasLostPlace && (
        <Text variant="caption" weight="semibold" color={error}>
          {t('A place of this rule has been deleted. Choose another one.')}
        </Text>
      )}
      <CardText>{timesOf(rule, t)}</CardText>
      <Outcome rule={rule} />
    </RecordCard>
  );
}

/** When it holds, and from which speed on. */
function timesOf({ valid_days_name, valid_time1, valid_time2, max_speed }: SecurityRule, t: ReturnType<typeof useT>) {
  // By itself "Sat" is the satellite.
  const names = valid_days_name.split(',').filter(Boolean);
  const keys = names.map((day) => `${day}¦of the week`);
  const days = keys.map((key) => t(key)).join(' ');
  const speed = max_speed > 0 ? whole(speedLabel(max_speed, t)) : '';
  return [days, whole(`${valid_time1}-${valid_time2}`), speed].filter(Boolean).join('\u00a0· ');
}

/** What happens when it is broken. */
function Outcome({ rule: { dosms, maillist, action } }: { rule: SecurityRule }) {
  const t = useT();
  if (!dosms && !maillist.length && !action) return null;
  return (
    <Pills>
      {dosms && <Pill title="SMS" glyph="send_sms" color={TONES.gray} />}
      {maillist.length > 0 && <Pill title={t('E-mail')} glyph="mail_list" color={TONES.gray} />}
      {action === 1 && <Pill title={t('STOP¦the vehicle is immobilised')} color={TONES.orange} />}
    </Pills>
  );
}

interface TurnButtonProps {
  name: string;
  active: boolean;
  turning: boolean;
  onPress: () => void;
}

function TurnButton({ name, active, turning, onPress }: TurnButtonProps) {
  const t = useT();
  const { ink, error, tint } = useTones();
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={`${t('Activate')}: ${name}`}
      aria-checked={active}
      aria-busy={turning}
      disabled={turning}
      onPress={onPress}
      style={({ pressed }) => [styles.turn, pressed && styles.pressed]}
    >
      {turning ? (
        <ActivityIndicator aria-hidden size="small" color={tint} />
      ) : (
        <Icon glyph={active ? 'tnvchecked' : 'blocked'} size={24} color={active ? ink(TONES.green) : error} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  place: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  placeName: { flex: 1, minWidth: 0 },
  turn: { width: 48, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});
