import type { PatrolRun } from '../api/records';

/** How long a patrol has taken, or took: "59 min", "1 h 05". */
export function durationLabel({ started_at, completed_at }: Pick<PatrolRun, 'started_at' | 'completed_at'>) {
  const elapsed = (completed_at ? Date.parse(completed_at) : Date.now()) - Date.parse(started_at);
  // A phone whose clock was set back began in the future.
  const minutes = elapsed > 0 ? Math.floor(elapsed / 60_000) : 0;
  if (minutes < 60) return `${minutes} min`;
  return `${Math.floor(minutes / 60)} h ${String(minutes % 60).padStart(2, '0')}`;
}
