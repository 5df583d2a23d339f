/** Runs in Node, over the stand-ins of the phone's abilities: see guard.ts. */
import { tokenStorage } from '@/core/server/credentials';
import { RequestFailed, setWire, type WireRequest } from '@/core/server/wire';
import { position } from '@/platform/position/index.fake';

import { TEMPLATES } from '../src/guard/demonstration/data';
import { createMockTransport } from '../src/guard/demonstration/mock_transport';
import { startGuard } from '../src/guard/engine/engine';
import { importAttachment, newIncidentDraft, submitIncident } from '../src/guard/engine/incidents';
import { recordVisit, startPatrol } from '../src/guard/engine/patrol';
import { raiseSos } from '../src/guard/engine/sos';
import { getGuardState } from '../src/guard/engine/state';
import { syncNow } from '../src/guard/engine/sync';

const SCANS = 500;

const patrols = createMockTransport();
let offline = false;
/**
 * Zero means that no SOS has reached the wire yet.
 */
let sosAt = 0;
/** What the made-up server takes is not the phone's time. */
let serverTime = 0;

/**
 * Stands at the wire in place of the network. It fails each request while offline is set;
 * otherwise it passes the task to the mock and wraps the reply as an HTTP answer.
 */
async function answer({ url, body }: WireRequest) {
  if (offline) throw new RequestFailed('Connection error');
  // Fields of the address and of a text body are merged. Where both name a task, the address wins,
  // because get gives the first.
  const fields = new URLSearchParams(`${url.split('?')[1]}&${typeof body === 'string' ? body : ''}`);
  const task = fields.get('task') ?? '';
  // Noted on arrival, before the mock works on it, so the reply's time stays out of the SOS
  // figure.
  if (task === 'guard.sos') sosAt = performance.now();
  // The photo hangs.
  if (task === 'incidents.attach') await new Promise(() => {});
  const asked = performance.now();
  const reply = await patrols.post(task, Object.fromEntries(fields));
  serverTime += performance.now() - asked;
  return { status: 200, headers: {}, body: JSON.stringify(reply) };
}

/**
 * Gives way to other work between looks. It has no time limit, so a condition that never comes
 * true keeps the process waiting.
 */
const until = async (isSo: () => boolean) => {
  while (!isSo()) await new Promise(setImmediate);
};

async function main() {
  // The wire and the token are in place before the engine starts, as its first requests already go
  // through them.
  setWire({ send: answer, clearCookies: () => {} });
  tokenStorage.updateCache({ token: 'token', accountId: 300, subId: 0 });
  await startGuard('300:0');
  await startPatrol(TEMPLATES[0]!);
  // What the start itself queued is delivered first, so that it doesn't mix with the scans.
  await until(() => getGuardState().outbox.length === 0 && !getGuardState().syncing);

  offline = true;
  for (let scan = 0; scan < SCANS; scan++) await recordVisit('QR', `code ${scan}`);
  await until(() => !getGuardState().syncing);
  const waiting = getGuardState().outbox.length;
  if (waiting < SCANS) throw new Error(`Only ${waiting} scans wait.`);
  offline = false;
  const { outboxNow } = await import('../src/guard/engine/running');
  // Awaited before the clock is read, so this call is no part of the delivery time.
  await outboxNow()?.wake();
  // Set back together with the clock, since the requests of the start have added to it. If 900 ms
  // pass and the mock takes 300 of them, delivery is 600.
  serverTime = 0;
  const begun = performance.now();
  await syncNow();
  const delivery = performance.now() - begun - serverTime;
  if (getGuardState().outbox.length) throw new Error('Not everything was delivered.');

  // The photo's request is never answered, so the SOS is raised with something still in the
  // outbox.
  const photo = await importAttachment('file:///photo.jpg', 'image/jpeg', 'photo.jpg');
  await submitIncident({ ...newIncidentDraft(), category: 'OTHER', title: 'Photo', attachments: [photo] });
  await until(() => getGuardState().outbox.length === 1);
  let foundAt = 0;
  // The method is taken off its object and called without it, so it must not rely on "this". The
  // wrapper notes when the fix was there, which keeps the wait for a position out of the SOS
  // figure.
  const { once } = position;
  position.once = async (options) => {
    const fix = await once(options);
    foundAt = performance.now();
    return fix;
  };
  await raiseSos();
  if (!sosAt) throw new Error('No SOS has left.');
  console.log(JSON.stringify({ delivery, sos: sosAt - foundAt }));
  process.exit(0);
}

void main();
