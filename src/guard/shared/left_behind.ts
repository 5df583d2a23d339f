import { useT } from '@/core/i18n';

import { useGuard } from '../engine/state';
import { kindLabel } from '../sync/delivery_summary';

/** What waits on the phone for its guard, and would go on waiting after a sign-out; undefined for nothing. */
export function useLeftBehind(): string | undefined {
  const t = useT();
  const { outbox, run, demo } = useGuard();
  const counts = new Map<string, number>();
  for (const { state, kind } of outbox) if (state === 'PENDING') counts.set(kind, (counts.get(kind) ?? 0) + 1);
  const waiting = [...counts].map(([kind, count]) => t(kindLabel(kind)) + (count > 1 ? ` (${count})` : ''));
  const left = [
    run?.state === 'IN_PROGRESS' && `${t('Patrol in progress')}: ${run.template.name}`,
    waiting.length > 0 && `${t('Waiting to be sent')}: ${waiting.join(', ')}`,
  ].filter(Boolean);
  if (demo || left.length === 0) return undefined;
  return [t('This stays on the phone until you sign in here again:'), ...left].join('\n');
}
