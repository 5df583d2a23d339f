/** What the server says of a patrol, beside what the phone knows of it. */
import type { PatrolRun, ServerRun } from '../api/records';
import { flushBreadcrumb } from './breadcrumbs';
import { withNews } from './news';
import { outboxNow } from './running';
import { deviceNow } from './stamps';
import { getGuardState, set } from './state';

export const HISTORY_LENGTH = 30;

/** Puts a record first, in the place of an older one of the same thing. */
export const withFirst = <T extends { client_uuid: string }>(first: T, all: readonly T[]) => [
  first,
  ...all.filter((other) => other.client_uuid !== first.client_uuid),
];

export const withRecent = (first: ServerRun, history: readonly ServerRun[]) =>
  withFirst(first, history).slice(0, HISTORY_LENGTH);

export const completeId = (runUuid: string) => `${runUuid}:complete`;

/** The server may not have heard yet that this patrol was ended on the phone. */
export const hasEndedHere = (runUuid: string) =>
  outboxNow()?.has(completeId(runUuid)) ||
  getGuardState().history.some((run) => run.client_uuid === runUuid && run.state !== 'IN_PROGRESS');

export const uuidOf = ({ client_uuid }: { client_uuid: string }) => client_uuid;

/** Of the patrol on this phone. One that the control centre, or another phone, has ended is over here as well. */
export function takeServerRun(server: ServerRun) {
  const { run, history } = getGuardState();
  if (run?.client_uuid !== server.client_uuid) return;
  // An answer from before the end, which was long on its way.
  if (server.state === 'IN_PROGRESS' && run.server && run.server.state !== 'IN_PROGRESS') return;
  if (run.state !== 'IN_PROGRESS' || server.state === 'IN_PROGRESS') {
    set({ run: { ...run, server } });
    return;
  }
  const { state, completed_at } = server;
  const ended: PatrolRun = { ...run, server, state, completed_at: completed_at ?? deviceNow(), ended_elsewhere: true };
  set({ run: ended, history: withRecent(server, history) });
  void flushBreadcrumb(outboxNow());
}

/** The guard has been told that his patrol was ended elsewhere: he isn't told again at each start. */
export function noteToldOfEnd() {
  const { run } = getGuardState();
  if (run) set({ run: { ...run, told_of_end: true } });
}

/** Ends the patrol under way if the server lists it as one that has ended. */
export function takeEnd(listed: readonly ServerRun[]) {
  const { run } = getGuardState();
  const ended = listed.find(({ client_uuid, state }) => client_uuid === run?.client_uuid && state !== 'IN_PROGRESS');
  if (ended && run?.state === 'IN_PROGRESS') takeServerRun(ended);
}

/** The server's list, asked for when the phone held that one. A patrol whose end it has yet to hear of has ended. */
export function recentRuns(listed: readonly ServerRun[], asked: readonly ServerRun[]) {
  const over = new Set(listed.filter(({ state }) => state !== 'IN_PROGRESS').map(uuidOf));
  const isUnheard = ({ client_uuid }: ServerRun) => !over.has(client_uuid) && outboxNow()?.has(completeId(client_uuid));
  const heard = asked.filter((run) => !isUnheard(run));
  return withNews(listed, heard, getGuardState().history, uuidOf);
}
