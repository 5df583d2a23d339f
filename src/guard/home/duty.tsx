/*
 * Draws the part of the home page that leads to the guard's work, from the state that its caller
 * hands down. A patrol in progress takes the place of the start button, so a second one can't be
 * begun from here. The unread orders are counted from the list once it has entries, else taken
 * from the profile, and 0 where there is neither. Nothing here changes the state: a press
 * navigates or calls `onStart`.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { RateBar, Text, TONES, useTones } from '@/kit';

import type { PatrolRun } from '../api/records';
import { visitedOk } from '../checkpoints/judgement';
import type { GuardState } from '../engine/state';
import { PV_ACCENT, PV_GLYPHS, PV_WARN } from '../kit';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';

/** What there is to do now: the patrol, a report, the post orders. */
export function Duty({ guard, onStart }: { guard: GuardState; onStart: () => void }) {
  const t = useT();
  // An ended patrol can still be in `run` while it is on screen, so its presence alone does not
  // decide: the state is compared below, and both null and an ended run give the start button.
  const { run } = guard;
  return (
    <>
      {run?.state === 'IN_PROGRESS' ? (
        <RunCard run={run} />
      ) : (
        <BigButton label={t('Start a patrol')} glyph={PV_GLYPHS.patrol} onPress={onStart} />
      )}
      <BigButton
        label={t('Report an incident')}
        glyph={PV_GLYPHS.logbook}
        outline
        onPress={() => navigate('GuardIncidentEdit')}
      />
      <OrdersCard unread={unreadOrders(guard)} />
    </>
  );
}

/**
 * Shows how far the patrol has come, as a bar and as a count. With 3 of 8 checkpoints visited the
 * rate is 37.5, rounded to 38, beside "3/8". A template without checkpoints is divided by 1
 * instead of 0, which gives a rate of 0 and not NaN.
 */
function RunCard({ run: { template, visits } }: { run: PatrolRun }) {
  const t = useT();
  const total = template.checkpoints.length;
  const visited = visitedOk(template.checkpoints, visits);
  return (
    <Card accent={PV_ACCENT} onPress={() => navigate('GuardPatrolRun')}>
      <Text variant="caption" weight="bold" tone="tint" style={styles.capitals}>
        {t('Patrol in progress')}
      </Text>
      <Text numberOfLines={1} variant="lead" weight="bold">
        {template.name}
      </Text>
      <View style={styles.row}>
        <View style={styles.fill}>
          <RateBar
            label="Patrol in progress"
            rate={Math.round((visited / Math.max(1, total)) * 100)}
            color={PV_ACCENT}
            height={10}
          />
        </View>
        <Text weight="bold">{`${visited}/${total}`}</Text>
      </View>
      <Text weight="bold" tone="tint">{`${t('Continue the patrol')} ›`}</Text>
    </Card>
  );
}

/** Before the orders themselves have come, the profile tells how many wait. */
const unreadOrders = ({ instructions, profile }: GuardState) =>
  instructions.length > 0
    ? instructions.filter(({ acknowledged }) => !acknowledged).length
    : (profile?.pending_instructions ?? 0);

/**
 * With nothing unread the card loses its accent and its badge, and the bell turns quiet. The badge
 * hangs on `unread > 0` and not on `unread` itself, since a bare 0 would be drawn as a child
 * outside of a Text, which React Native does not allow.
 */
function OrdersCard({ unread }: { unread: number }) {
  const t = useT();
  const { quiet, ink } = useTones();
  // Asked for even when no badge is drawn: a hook must be called at each drawing, in the same
  // order.
  const badge = useTones(PV_WARN).fill;
  return (
    <Card accent={unread > 0 ? PV_WARN : undefined} onPress={() => navigate('GuardInstructions')}>
      <View style={styles.row}>
        <Icon glyph={PV_GLYPHS.bell} size={22} color={unread > 0 ? ink(PV_WARN) : quiet} />
        <Text variant="title" weight="bold" style={styles.fill}>
          {t('Post orders')}
        </Text>
        {unread > 0 && (
          <View style={[styles.badge, { backgroundColor: badge }]}>
            <Text variant="small" weight="heavy" color={TONES.white}>
              {unread}
            </Text>
          </View>
        )}
      </View>
      <Text tone="quiet">{t(unread > 0 ? 'New orders to read' : 'All orders read')}</Text>
    </Card>
  );
}

/**
 * The badge's radius is half its smallest side, so one digit sits in a circle of 26, and a longer
 * number widens it to a pill.
 */
const styles = StyleSheet.create({
  capitals: { textTransform: 'uppercase', letterSpacing: 0.4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  fill: { flex: 1, minWidth: 0 },
  badge: {
    minWidth: 26,
    minHeight: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
  },
});
