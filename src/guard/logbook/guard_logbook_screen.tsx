/*
 * Draws the guard's reports as one flat list: drafts first, then under a second heading the queued
 * reports, the sent ones and the incidents that the server lists. The phone's own reports are
 * sorted by reportsByStage, and each stage has its own card. Pulling the list down sends what
 * waits and reloads the reference data side by side. The header above the rows leads to a new
 * report and to the post orders.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLatestInView } from '@/core/navigation/in_view';
import { navigate } from '@/core/navigation/navigation';
import { useRunning } from '@/core/state/running';
import { CardHead, EmptyState, List, Screen, SectionTitle } from '@/kit';

import { refreshReferenceData } from '../engine/profile';
import { useGuard } from '../engine/state';
import { syncAtOnce } from '../engine/sync';
import { PV_GLYPHS, PV_NEUTRAL, PV_WARN } from '../kit';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';
import { SyncPill } from '../shared/sync_pill';
import { BegunReport, ListedIncident, QueuedReport, SentReport } from './report_cards';
import { isRefused, photoCount, reportsByStage } from './stages';

/** All reports of the guard, from those still being written to those that the control centre has reviewed. */
export function GuardLogbookScreen() {
  const t = useT();
  const { drafts, incidents, categories, instructions, outbox } = useLatestInView(useGuard());
  const { running, run } = useRunning();
  // The server's incidents go in as well, so that a sent report which they contain is not shown
  // twice. A queued one can still stand in both groups while its photos wait.
  const { begun, queued, sent } = reportsByStage(drafts, incidents);
  const unread = instructions.filter(({ acknowledged }) => !acknowledged).length;

  // A heading is added only when its group has rows, so with nothing recorded the array is empty
  // and the list can show its empty state. The keys carry the stage, which keeps the cards of the
  // phone's reports apart from those of the incidents.
  const rows = [
    ...(begun.length ? [<SectionTitle key="begun" title={t('Drafts')} />] : []),
    ...begun.map((report) => <BegunReport key={`begun ${report.client_uuid}`} {...{ report, categories }} />),
    ...(queued.length + sent.length + incidents.length
      ? [<SectionTitle key="reported" title={t('Reported incidents')} />]
      : []),
    ...queued.map((report) => (
      <QueuedReport
        key={`queued ${report.client_uuid}`}
        {...{ report, categories }}
        refused={isRefused(report, outbox)}
      />
    )),
    ...sent.map((report) => <SentReport key={`sent ${report.client_uuid}`} {...{ report, categories }} />),
    ...incidents.map((incident) => (
      <ListedIncident key={incident.id} {...{ incident, categories }} photos={photoCount(incident, drafts)} />
    )),
  ];

  // Both the screen and the list are given these same two props.
  const refresh = {
    onRefresh() {
      // What still waits here is sent beside it: a photo can take minutes.
      void syncAtOnce();
      // Only this call goes through `run`, and `refreshing` looks at nothing else, so a slow
      // upload does not keep the spinner turning.
      void run('refresh', refreshReferenceData);
    },
    refreshing: running.length > 0,
  };
  return (
    <Screen title={t('Incident log')} onBack={null} actions={<SyncPill />} scroll={false} {...refresh}>
      <List
        data={rows}
        keyOf={(row) => row.key!}
        renderItem={(row) => <View style={styles.row}>{row}</View>}
        {...refresh}
        header={
          <View style={styles.header}>
            <BigButton
              label={t('Report an incident')}
              glyph={PV_GLYPHS.add}
              onPress={() => navigate('GuardIncidentEdit')}
            />
            <Card accent={unread ? PV_WARN : undefined} onPress={() => navigate('GuardInstructions')}>
              <CardHead
                title={t('Post orders')}
                sign={{ glyph: PV_GLYPHS.bell, color: unread ? PV_WARN : PV_NEUTRAL }}
                pill={unread ? { title: `${unread} ${t('new')}`, color: PV_WARN } : undefined}
              />
            </Card>
          </View>
        }
        empty={
          <View style={styles.empty}>
            <EmptyState
              glyph={PV_GLYPHS.logbook}
              title={t('No incident recorded yet')}
              subtitle={t('Reported incidents appear here, even without network.')}
            />
          </View>
        }
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  header: { padding: 16, paddingBottom: 4, gap: 12 },
  row: { paddingHorizontal: 16, paddingVertical: 5 },
  empty: { flexGrow: 1, justifyContent: 'center', padding: 24 },
});
