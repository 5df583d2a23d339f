/*
 * Sums up a run at the head of the patrol page: validated checkpoints against the total, the run's
 * state, and how many visits the server has answered. It keeps no state and derives the figures
 * from the run on each render.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { InnerText, Pill, RateBar, Text } from '@/kit';

import type { PatrolRun } from '../api/records';
import { visitedOk } from '../checkpoints/judgement';
import { PV_ACCENT, PV_DANGER, PV_OK } from '../kit';
import { Card } from '../shared/card';
import { RUN_STATE_LABEL } from './run_state';

/**
 * Needs an entry for each run state, since the pill looks its colour up directly.
 */
const STATE_COLORS = { IN_PROGRESS: PV_ACCENT, COMPLETED: PV_OK, ABANDONED: PV_DANGER };

export function ProgressCard({ run: { template, visits, state } }: { run: PatrolRun }) {
  const t = useT();
  const { checkpoints, mode } = template;
  const done = visitedOk(checkpoints, visits);
  // Counts visits that carry a server record, whatever it says, so this may differ from done.
  const confirmed = visits.filter(({ server }) => server).length;
  const order = t(mode === 'ORDERED' ? 'Fixed order' : 'Free order');
  // 3 of 4 gives a rate of 75. The divisor is at least 1, so a template without checkpoints gives
  // 0 and not NaN.
  return (
    <Card>
      <View style={styles.head}>
        <Text variant="giant" weight="black">
          {done}
          <InnerText variant="figure" weight="bold">{`/${checkpoints.length}`}</InnerText>
        </Text>
        <View>
          <Pill title={t(RUN_STATE_LABEL[state])} color={STATE_COLORS[state]} />
        </View>
      </View>
      <RateBar
        label="Checkpoints"
        rate={Math.round((done / Math.max(1, checkpoints.length)) * 100)}
        color={PV_ACCENT}
        height={10}
      />
      <Text variant="small" tone="quiet">
        {order}
        {visits.length > 0 && ` · ${confirmed}/${visits.length} ${t('confirmed by server')}`}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
