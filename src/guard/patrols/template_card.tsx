/*
 * Draws one patrol template as a card that can be pressed, with its place, order, time window and
 * shortest duration. What a press does and whether a start is pending is decided by the caller.
 * The place line is a function of its own, because the start confirmation shows it too.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Pill, Pills, Text, useTones } from '@/kit';

import type { PatrolTemplate } from '../api/records';
import { PV_ACCENT, PV_GLYPHS, PV_NEUTRAL } from '../kit';
import { Card } from '../shared/card';

interface TemplateCardProps {
  template: PatrolTemplate;
  isStarting: boolean;
  /**
   * Set while a patrol is under way; it only changes the look, and the card still takes presses.
   */
  isFaint: boolean;
  onPress: () => void;
}

/** A patrol that can be begun. */
export function TemplateCard({ template, isStarting, isFaint, onPress }: TemplateCardProps) {
  const t = useT();
  const { tint } = useTones(PV_ACCENT);
  const { name, mode, window_start, window_end, min_duration_s } = template;
  // The card being started stays at full strength even when its run already makes the others
  // faint. The window pill needs both ends. A duration of 600 s reads "≥ 10 min" and 90 s is
  // rounded to 2; null or 0 gives no pill.
  return (
    <View style={isFaint && !isStarting && styles.faint}>
      <Card onPress={onPress}>
        <View style={styles.head}>
          <View style={styles.sign}>
            {isStarting ? (
              <ActivityIndicator accessibilityLabel={t('Loading')} color={tint} />
            ) : (
              <Icon glyph={PV_GLYPHS.patrol} size={22} color={tint} />
            )}
          </View>
          <View style={styles.texts}>
            <Text numberOfLines={2} variant="title" weight="bold">
              {name}
            </Text>
            <Text variant="small" tone="quiet">
              {placeLabel(template, t)}
            </Text>
          </View>
        </View>
        <Pills>
          <Pill title={t(mode === 'ORDERED' ? 'Fixed order' : 'Free order')} color={PV_ACCENT} />
          {window_start && window_end && <Pill title={`${window_start} – ${window_end}`} color={PV_NEUTRAL} />}
          {min_duration_s ? <Pill title={`≥ ${Math.round(min_duration_s / 60)} min`} color={PV_NEUTRAL} /> : null}
        </Pills>
      </Card>
    </View>
  );
}

/**
 * Gets t as an argument instead of calling the hook, so it can also be used in a press handler.
 */
export const placeLabel = ({ site, checkpoints }: PatrolTemplate, t: (text: string) => string) =>
  `${site.name} · ${checkpoints.length} ${t('checkpoints')}`;

/**
 * The sign's background adds two hex digits of opacity, about 12 %, which needs PV_ACCENT to be a
 * six-digit hex colour.
 */
const styles = StyleSheet.create({
  faint: { opacity: 0.55 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  sign: {
    width: 46,
    height: 46,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${PV_ACCENT}1f`,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
