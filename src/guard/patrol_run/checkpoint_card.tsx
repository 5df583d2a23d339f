/*
 * Draws one checkpoint of a patrol with its number or a check mark, the facts of the last visit
 * and a button to say one is there. The visit is first reduced to a single code by
 * effectiveConformity; the colour follows from that code, and countsAsVisited decides on the check
 * mark. A visit can therefore colour the card and still leave the number standing.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, Text, useTones } from '@/kit';

import type { Checkpoint, PatrolVisit } from '../api/records';
import { countsAsVisited, effectiveConformity } from '../checkpoints/judgement';
import { conformityColor, PV_GLYPHS, PV_NEUTRAL, timeLabel } from '../kit';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';
import { ConformityPills } from './conformity_pills';

interface CheckpointCardProps {
  checkpoint: Checkpoint;
  /** The last one there. */
  visit?: PatrolVisit;
  /** Given while the guard can still say to be there. */
  onConfirm?: () => void;
  /**
   * Disables the button but leaves it in place.
   */
  busy: boolean;
}

export function CheckpointCard({ checkpoint, visit, onConfirm, busy }: CheckpointCardProps) {
  const t = useT();
  const { name, kind, position } = checkpoint;
  const conformity = visit && effectiveConformity(visit);
  // Without a visit conformityColor must not be asked, since it gives green for a missing code.
  const color = conformity === undefined ? undefined : conformityColor(conformity);
  const isVisited = conformity !== undefined && countsAsVisited(conformity);
  // Before the first visit only the kind is left after filtering. The last fact stands until the
  // visit has the server's verdict.
  const facts = [kind, visit && timeLabel(visit.device_ts), visit && !visit.server && t('not yet confirmed')];
  // The pills show the server's anomalies once they are there, and until then those the phone
  // found itself. After a visit the button turns into a plainer one, so confirming again stays
  // possible.
  return (
    <Card accent={color}>
      <View style={styles.head}>
        <Mark color={color} position={position} isVisited={isVisited} />
        <View style={styles.texts}>
          <Text numberOfLines={2} variant="title" weight="bold">
            {name}
          </Text>
          <Text variant="small" tone="quiet">
            {facts.filter(Boolean).join(' · ')}
          </Text>
        </View>
      </View>
      {visit && conformity !== 'OK' && <ConformityPills codes={(visit.server ?? visit.pre).anomalies} />}
      {onConfirm && !visit && <BigButton outline label={t('I am here')} disabled={busy} onPress={onConfirm} />}
      {onConfirm && visit && <Button variant="ghost" title={t('I am here')} disabled={busy} onPress={onConfirm} />}
    </Card>
  );
}

/**
 * The default steps in for a checkpoint without a visit. The two digits added below are the
 * opacity, so the colour has to be a six-digit hex: "#d97706" becomes "#d9770622", about 13 %.
 */
function Mark({ color = PV_NEUTRAL, position, isVisited }: { color?: string; position: number; isVisited: boolean }) {
  const { tint } = useTones(color);
  return (
    <View style={[styles.mark, { backgroundColor: `${color}22` }]}>
      {isVisited ? (
        <Icon glyph={PV_GLYPHS.check} size={24} color={tint} />
      ) : (
        <Text variant="heading" weight="heavy" color={tint}>
          {position}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  mark: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
