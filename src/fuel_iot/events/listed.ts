import type { IotEvent } from '../api/accessories';
import type { RuleRun } from '../api/rules';

/** Neither events nor runs have an id. Those that are alike in all that they tell are counted. */
function counted() {
  const seen = new Map<string, number>();
  return (...told: readonly unknown[]) => {
    const name = told.join('\n');
    const count = (seen.get(name) ?? 0) + 1;
    seen.set(name, count);
    return `${name}\n${count}`;
  };
}

export interface ListedEvent extends IotEvent {
  id: string;
  /** Names and values of its data. */
  values: string;
  /** What a search looks through. */
  searched: string;
}

/** Those that were `shown` already stay the same objects, so that a poll draws only what is new. */
export function listedEvents(events: readonly IotEvent[], shown: readonly ListedEvent[] = []): ListedEvent[] {
  const known = new Map(shown.map((event) => [event.id, event]));
  const idOf = counted();
  return events.map((event) => {
    const { key, at, event_id, channel, model, deviceid } = event;
    const data = JSON.stringify(event.data);
    const id = idOf(key, at, event_id, channel, data);
    return (
      known.get(id) ?? {
        ...event,
        id,
        values: Object.entries(event.data)
          .map(([name, value]) => `${name} = ${typeof value === 'object' ? JSON.stringify(value) : String(value)}`)
          .join('   '),
        searched: [event_id, model, deviceid, data].join('\n'),
      }
    );
  });
}

export interface ListedRun extends RuleRun {
  id: string;
}

export function listedRuns(runs: readonly RuleRun[]): ListedRun[] {
  const idOf = counted();
  return runs.map((run) => ({ ...run, id: idOf(run.rule_id, run.at, run.event_key, run.outcome, run.detail) }));
}
