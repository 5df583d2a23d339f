/*
 * Lists the patrol templates and past runs, and begins a patrol. A press on a template goes
 * through a confirmation to startPatrol, and the run page opens when that has settled. Lists, run
 * and outbox come from the guard store, so the page follows the engine's changes. Two separate
 * trackers tell a list refresh from a start that is pending.
 */
import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useRunning } from '@/core/state/running';
import { Screen, SectionTitle, Text } from '@/kit';

import type { PatrolTemplate } from '../api/records';
import { startPatrol } from '../engine/patrol';
import { refreshReferenceData } from '../engine/profile';
import { completeId } from '../engine/server_run';
import { useGuard } from '../engine/state';
import { PV_ACCENT } from '../kit';
import { Card } from '../shared/card';
import { SyncPill } from '../shared/sync_pill';
import { HistoryCard } from './history_card';
import { placeLabel, TemplateCard } from './template_card';

/** The patrols that can be begun, the one under way, and how the last ones went. */
export function GuardPatrolsScreen({ navigation }: ScreenProps<'GuardPatrols'>) {
  const t = useT();
  const { confirm } = useAppAlert();
  const { run, templates, history, outbox } = useGuard();
  const reading = useRunning<'lists'>();
  const starting = useRunning<string>(true);
  // A run that has ended may still be in the store, so its state is tested and not just its
  // presence. Such a run doesn't keep a new patrol from being begun.
  const isOn = run?.state === 'IN_PROGRESS';
  const openRun = () => navigation.navigate('GuardPatrolRun');

  // The template's id names the task, which lets just the pressed card show its spinner.
  const start = (template: PatrolTemplate) =>
    starting.run(template.id, async () => {
      await startPatrol(template);
      // It looked for the position meanwhile, and the guard may have gone elsewhere.
      if (navigation.isFocused()) openRun();
    });
  const press = (template: PatrolTemplate) => {
    // Has to come before the test of isOn. The run can already be in the store while startPatrol
    // waits for the position, and a second press would otherwise open its page early.
    if (starting.running.length > 0) return;
    // With a patrol under way, the other templates look faint but can still be pressed, and lead
    // to that run without asking.
    if (isOn) return openRun();
    confirm({
      title: t('Start this patrol?'),
      message: `${template.name}\n${placeLabel(template, t)}`,
      confirmLabel: t('Start'),
      onConfirm: () => void start(template),
    });
  };

  // A past run finds its delivery state through the outbox entry whose id is completeId of its
  // client_uuid. Without such an entry it is undefined, and the card shows no delivery pill.
  return (
    <Screen
      title={t('Patrols')}
      onBack={null}
      actions={<SyncPill />}
      onRefresh={() => void reading.run('lists', refreshReferenceData)}
      refreshing={reading.running.length > 0}
    >
      {isOn && (
        <Card accent={PV_ACCENT} onPress={openRun}>
          <Text variant="caption" weight="heavy" tone="tint" style={{ textTransform: 'uppercase' }}>
            {t('Patrol in progress')}
          </Text>
          <Text variant="lead" weight="heavy">
            {run.template.name}
          </Text>
          <Text weight="bold" tone="tint">{`${t('Continue the patrol')} ›`}</Text>
        </Card>
      )}
      <SectionTitle title={t('Available patrols')} />
      {templates.length === 0 && (
        <Card>
          <Text tone="quiet">{t('No patrol available. Pull down to refresh.')}</Text>
        </Card>
      )}
      {templates.map((template) => (
        <TemplateCard
          key={template.id}
          template={template}
          isStarting={starting.running.includes(template.id)}
          isFaint={isOn}
          onPress={() => press(template)}
        />
      ))}
      {history.length > 0 && <SectionTitle title={t('Recent patrols')} />}
      {history.map((past) => (
        <HistoryCard
          key={past.client_uuid}
          run={past}
          delivery={outbox.find(({ id }) => id === completeId(past.client_uuid))?.state}
        />
      ))}
    </Screen>
  );
}
