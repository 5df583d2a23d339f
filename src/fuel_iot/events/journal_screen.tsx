import { useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { cutAt } from '@/core/state/pages';
import { table } from '@/core/text/table';
import { CardText, ChipRow, Empty, ListPage, Pill, RecordCard } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { listRuleLog } from '../api/rules';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { listedRuns, type ListedRun } from './listed';

const MOST_RUNS = 300;

const OUTCOMES = table<{ label: TextKey; color: string }>({
  EXECUTED: { label: 'Executed', color: IOT_COLORS.good },
  DRY_RUN: { label: 'Dry run', color: IOT_COLORS.warning },
  THROTTLED: { label: 'Throttled', color: IOT_COLORS.plain },
  FAILED: { label: 'Failed', color: IOT_COLORS.bad },
});

const lookOf = (outcome: string) => OUTCOMES[outcome.toUpperCase()] ?? { label: outcome || '—', color: IOT_COLORS.off };

/** What the automation rules did. */
export function IotJournalScreen() {
  const t = useT();
  const loaded = cutAt(
    useLoad(useScopeKey(), async () => listedRuns(await listRuleLog(MOST_RUNS))),
    MOST_RUNS,
  );
  const [chosen, choose] = useState('');
  const runs = loaded.data ?? [];
  const outcomes = [...new Set(runs.map(({ outcome }) => outcome))].filter(Boolean).sort();
  // A reload can leave the chosen outcome without a run, and so without a chip.
  const wanted = outcomes.length > 1 && outcomes.includes(chosen) ? chosen : '';
  const count = (name: string) => runs.filter(({ outcome }) => outcome === name).length;
  const options = outcomes.map((value) => {
    const { label, color } = lookOf(value);
    return { value, name: t(label), color };
  });

  return (
    <ListPage
      title={t('Rule journal')}
      subtitle={(shown, more) => `${shown} / ${runs.length}${more}`}
      favourite={makeFav('IotJournal')}
      bar={<IotScopeBar />}
      figures={[
        { label: 'Runs', value: runs.length, color: IOT_ACCENT },
        { label: 'Executed', value: count('EXECUTED'), color: IOT_COLORS.good },
        { label: 'Failed', value: count('FAILED'), color: IOT_COLORS.bad },
      ]}
      of={loaded}
      filter={{
        rows: wanted ? runs.filter(({ outcome }) => outcome === wanted) : runs,
        chips: outcomes.length > 1 && (
          <ChipRow options={[{ value: '', label: 'All' }, ...options]} value={wanted} onChange={choose} />
        ),
        chosen: wanted,
      }}
      placeholder={t('Event, action or detail...')}
      searched={({ event_key, action, detail }) => [event_key, action, detail]}
      keyOf={({ id }) => id}
      renderCard={(run) => <RunCard run={run} />}
      live
      empty={<Empty glyph={IOT_GLYPHS.journal} title={t('Empty journal')} subtitle={t('No rule has fired yet.')} />}
    />
  );
}

function RunCard({ run }: { run: ListedRun }) {
  const t = useT();
  const { rule_id, event_key, action, outcome, detail, at, simulated } = run;
  const { label, color } = lookOf(outcome);
  return (
    <RecordCard
      title={action}
      subtitle={at}
      sign={{ glyph: IOT_GLYPHS.journal, color }}
      pill={{ title: t(label), color }}
    >
      <CardText lines={2}>{[`#${rule_id}`, event_key].filter(Boolean).join(' · ')}</CardText>
      {detail ? <CardText lines={3}>{detail}</CardText> : null}
      {simulated && <Pill title={t('Simulated')} color={IOT_COLORS.simulated} />}
    </RecordCard>
  );
}
