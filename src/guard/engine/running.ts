import { makeGuardApi, type GuardApi } from '../api/guard_api';
import { httpTransport } from '../api/http_transport';
import type { Outbox } from './outbox';

/** What runs for one account. It is replaced as a whole. */
interface Running {
  api: GuardApi;
  /** None before the first start and after the end: then nothing can be queued. */
  outbox?: Outbox;
}

let running: Running = { api: makeGuardApi(httpTransport) };
let turn = 0;

export const guardApiFor = () => running.api;
export const outboxNow = () => running.outbox;

/** Taken before a wait, it tells after it whether the engine still runs for the same account and start. */
export function whileRunning(): () => boolean {
  const mine = turn;
  return () => mine === turn;
}

/** Begins a new turn, in which what the last one still waits for reaches nobody. */
export function replaceRunning(next: Running) {
  turn++;
  running.outbox?.end();
  running = next;
}
