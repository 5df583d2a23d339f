import { useT } from '@/core/i18n';

import { useGuard } from '../engine/state';
import { useWorks } from '../engine/works';
import { kindLabel } from '../sync/delivery_summary';

/** What waits on the phone for its guard, and would go on waiting after a sign-out; undefined for nothing. */
export function useLeftBehind(): string | undefined {
  const t = useT();
  const { outbox, run, sos, demo } = useGuard();
  const works = useWorks();
  const queued = new Set(outbox.map(({ id }) => id));
  const sending = Object.keys(works).filter((id) => works[id] === 'sending' && !queued.has(id));
  const kinds = [
    ...outbox.filter(({ state }) => state === 'PENDING').map(({ kind }) => kind),
    // These look for the phone's position first, which takes seconds, and are queued only then.
    ...(sos?.state === 'QUEUED' && !queued.has(sos.client_uuid) ? ['sos'] : []),
    ...sending.map(() => 'incident_create'),
  ];
  const counts = new Map<string, number>();
  for (const kind of kinds) counts.set(kind, (counts.get(kind) ?? 0) + 1);
  const waiting = [...counts].map(([kind, count]) => t(kindLabel(kind)) + (count > 1 ? ` (${count})` : ''));
  const left = [
    run?.state === 'IN_PROGRESS' && `${t('Patrol in progress')}: ${run.template.name}`,
    waiting.length > 0 && `${t('Waiting to be sent')}: ${waiting.join(', ')}`,
  ].filter(Boolean);
  if (demo || left.length === 0) return undefined;
  return [t('This stays on the phone until you sign in here again:'), ...left].join('\n');
}
