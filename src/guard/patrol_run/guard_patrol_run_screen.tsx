/*
 * Shows the run held in the guard store, both while it goes on and after it has ended, or an empty
 * page when there is none. Scans begin at its buttons and pass through useScans, which may ask a
 * question before recording; what comes of them returns as visits on the run and as a feedback
 * banner. The shared recording flag disables the buttons that would scan, finish, abandon or close
 * meanwhile. Ending the patrol leaves the run in place with another state, and the same page then
 * shows the result and a way to close.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useEachSecond } from '@/core/time/each_second';
import { Button, Empty, Screen, SectionTitle, Text } from '@/kit';

import type { Checkpoint, PatrolRun } from '../api/records';
import { inOrder, nextExpected, visitedOk } from '../checkpoints/judgement';
import { dismissFinishedRun, finishPatrol } from '../engine/patrol';
import { useGuard } from '../engine/state';
import { PV_ACCENT, PV_DANGER, PV_GLYPHS, PV_OK, PV_WARN, timeLabel } from '../kit';
import { QrScanner } from '../scanner/qr_scanner';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';
import { SyncPill } from '../shared/sync_pill';
import { CheckpointCard } from './checkpoint_card';
import { durationLabel } from './duration';
import { FeedbackBanner, RecordingSign } from './feedback_banner';
import { ProgressCard } from './progress_card';
import { useRecording } from './recording';
import { ResultCard } from './result_card';
import { useScans } from './scans';
import { AbandonSheet, NfcSheet, SimulationSheet, TaskSheet } from './sheets';

/** The patrol under way, and after its end what became of it. */
export function GuardPatrolRunScreen({ navigation }: ScreenProps<'GuardPatrolRun'>) {
  const t = useT();
  const { run, demo } = useGuard();
  // The key ties the component's state to one run: another client_uuid mounts a fresh Patrol, so
  // an open sheet, a pending question or old feedback can't carry over to it.
  if (run) return <Patrol key={run.client_uuid} run={run} demo={demo} onClose={() => navigation.goBack()} />;
  return (
    <Screen title={t('Patrol')}>
      <Empty title={t('No patrol in progress.')} />
    </Screen>
  );
}

function Patrol({ run, demo, onClose }: { run: PatrolRun; demo: boolean; onClose: () => void }) {
  const t = useT();
  const { confirm } = useAppAlert();
  const duration = useEachSecond(() => durationLabel(run));
  // Comes from a store outside this screen, not from useScans, so the buttons are still disabled
  // when the guard leaves during a recording and comes back.
  const busy = useRecording();
  // One value for both sheets, so they can't be open together.
  const [opened, setOpened] = useState<'abandon' | 'simulation'>();
  const close = () => setOpened(undefined);

  const { template, visits } = run;
  const checkpoints = inOrder(template.checkpoints);
  const scans = useScans(checkpoints);
  // COMPLETED and ABANDONED both count as over. From then on the scan buttons, the next checkpoint
  // and the end buttons give way to the result.
  const isOn = run.state === 'IN_PROGRESS';
  // In free order there is no next checkpoint to point at, and the card is left out.
  const next = isOn && template.mode === 'ORDERED' ? nextExpected(checkpoints, visits) : undefined;
  // A visit without a checkpoint is kept in the list with a null id. Ids of a, null, b, null give
  // 2 here, and none of the checkpoint cards shows those two.
  const unrecognised = visits.filter(({ checkpoint_id }) => checkpoint_id === null).length;

  // A checkpoint may have several visits and the latest in the list counts: with visits to a, b
  // and a again, the card for a shows the third. Undefined means not yet visited.
  const lastVisit = ({ id }: Checkpoint) => visits.findLast(({ checkpoint_id }) => checkpoint_id === id);

  /** A second time would count against the guard, and the button is easily touched. */
  const confirmPlace = (checkpoint: Checkpoint) => {
    // The first visit goes through without a question; a repeated one shows the time of the last
    // visit and waits for a confirmation.
    const visit = lastVisit(checkpoint);
    // There is no tag or label to read for a GPS checkpoint, so its own id serves as the code.
    // Going through scans.take keeps the checkpoint's task question in play, as for the other
    // methods.
    const take = () => scans.take({ method: 'GPS', code: checkpoint.id });
    if (!visit) return take();
    confirm({
      title: t('Already scanned'),
      message: `${checkpoint.name}\n${timeLabel(visit.device_ts)}`,
      confirmLabel: t('I am here'),
      onConfirm: take,
    });
  };

  const finish = () => {
    // With 5 checkpoints of which 3 are validated, 2 are missing. The number only changes the
    // message: a patrol can be finished with checkpoints left.
    const missing = checkpoints.length - visitedOk(checkpoints, visits);
    confirm({
      title: t('Finish the patrol?'),
      message: missing > 0 ? `${missing} ${t('checkpoint(s) not validated.')}` : t('All checkpoints are validated.'),
      confirmLabel: t('Finish'),
      onConfirm: () => void finishPatrol('COMPLETED'),
    });
  };

  // The scanner, the sheets and the banner are siblings of the page, not part of its content. The
  // simulation and abandon sheets also depend on isOn, so they close when the patrol ends,
  // whatever is still in opened.
  return (
    <View style={styles.fill}>
      <Screen
        align="start"
        // What became of the patrol stands at the top.
        page={run.state}
        title={template.name}
        subtitle={`${template.site.name} · ${duration}`}
        actions={<SyncPill />}
      >
        <ProgressCard run={run} />
        {next && (
          <Card accent={PV_ACCENT}>
            <Text variant="small" tone="quiet">
              {t('Next checkpoint')}
            </Text>
            <Text variant="lead" weight="heavy">
              {`${next.position}. ${next.name}`}
            </Text>
          </Card>
        )}
        {isOn ? (
          <>
            <View style={styles.scans}>
              <BigButton shares glyph={PV_GLYPHS.qr} label={t('Scan QR')} disabled={busy} onPress={scans.scanQr} />
              {scans.hasNfc && (
                <BigButton shares glyph={PV_GLYPHS.nfc} label={t('Read NFC')} disabled={busy} onPress={scans.readNfc} />
              )}
            </View>
            {demo && (
              <Button
                variant="ghost"
                accent={PV_WARN}
                title={t('Simulate a scan (developer)')}
                disabled={busy}
                onPress={() => setOpened('simulation')}
              />
            )}
          </>
        ) : (
          <ResultCard result={run.server} />
        )}

        <SectionTitle title={t('Checkpoints')} />
        {checkpoints.map((checkpoint) => (
          <CheckpointCard
            key={checkpoint.id}
            checkpoint={checkpoint}
            visit={lastVisit(checkpoint)}
            busy={busy}
            onConfirm={isOn && checkpoint.kind === 'GPS' ? () => confirmPlace(checkpoint) : undefined}
          />
        ))}
        {unrecognised > 0 && (
          <Card accent={PV_DANGER}>
            <Text weight="bold">{`${unrecognised} ${t('scan(s) not recognised')}`}</Text>
            <Text variant="small" tone="quiet">
              {t('Kept and reported to the control centre.')}
            </Text>
          </Card>
        )}

        {isOn ? (
          <>
            {/* The scan that is being recorded would miss the patrol's end. */}
            <BigButton
              glyph={PV_GLYPHS.check}
              color={PV_OK}
              label={t('Finish the patrol')}
              disabled={busy}
              onPress={finish}
            />
            <Button
              variant="ghost"
              accent={PV_DANGER}
              title={t('Abandon the patrol')}
              disabled={busy}
              onPress={() => setOpened('abandon')}
            />
          </>
        ) : (
          <BigButton
            label={t('Close')}
            disabled={busy}
            onPress={() => {
              // Going back is asked for first, because as soon as the store holds no run,
              // GuardPatrolRunScreen replaces this whole component with the empty page.
              onClose();
              dismissFinishedRun();
            }}
          />
        )}
      </Screen>

      {busy && <RecordingSign />}
      {!busy && scans.feedback && <FeedbackBanner feedback={scans.feedback} onHide={scans.hideFeedback} />}
      <QrScanner />
      <NfcSheet visible={scans.readsTag} onCancel={scans.cancelNfc} />
      <TaskSheet asked={scans.asked} onAnswer={scans.answer} />
      <SimulationSheet
        visible={isOn && opened === 'simulation'}
        checkpoints={checkpoints}
        onScan={scans.take}
        onClose={close}
      />
      <AbandonSheet
        visible={isOn && opened === 'abandon'}
        onClose={close}
        onAbandon={(reason) => {
          // Hiding the sheet makes it clear its text field, which loses nothing: the trimmed
          // reason has already been handed over as the argument.
          close();
          void finishPatrol('ABANDONED', reason);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  scans: { flexDirection: 'row', gap: 12 },
});
