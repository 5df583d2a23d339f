/** Whatever happens to a guard's phone and its network: what he has recorded is on the server in the end, once. */
import { api } from '@/core/server/http';
import { isRecord, list, record, text, type Row } from '@/core/server/read';
import { useDemoServer } from '@/core/testing';
import { keptFiles } from '@/platform/kept_files/index.fake';
import { position } from '@/platform/position/index.fake';

import { chance } from '../../../demo_server/world/random';
import type { IncidentDraft } from '../api/records';
import { SITES } from '../demonstration/data';
import { resetGuard } from './engine';
import { importAttachment, newIncidentDraft, saveDraft, submitIncident } from './incidents';
import { retryOutboxItem } from './orders';
import { dismissFinishedRun, finishPatrol, recordVisit, startPatrol } from './patrol';
import { removePhoto } from './report';
import { raiseSos } from './sos';
import { getGuardState } from './state';
import { syncAtOnce, syncNow } from './sync';
import { after, openPhone, pass } from './testing';

const GUARDS = 50;
const DAYS = 4;

beforeEach(() => {
  // Month 2 is March, as months count from zero. The three that stay real let promises and the
  // demo server's work go on while the faked clock stands still.
  jest.useFakeTimers({ now: new Date(2026, 2, 11), doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
});
const server = useDemoServer();
afterEach(() => {
  resetGuard();
  jest.restoreAllMocks();
  jest.useRealTimers();
});

/** They fall the same in every run. */
function makeDice(seed: number) {
  // Each throw takes the next number of the seed, so one more roll anywhere shifts all that
  // follow. A chance of 0.7 with three sides gives 2, the floor of 2.1.
  let throws = 0;
  const roll = (sides: number) => Math.floor(chance(seed, throws++) * sides);
  const one = <T>(all: readonly T[]) => all[roll(all.length)]!;
  return { roll, one };
}

/** Lets seconds pass until it is so. */
async function until(isSo: () => boolean) {
  for (let waited = 0; !isSo(); waited++) {
    // The passes for 0 to 600 are allowed, so it gives up after 601 seconds of the phone's time.
    // Work that is stuck fails here instead of hanging the test.
    if (waited > 600) throw new Error('It does not end.');
    await pass(1000);
  }
}

const runNow = () => {
  const { run } = getGuardState();
  return run?.state === 'IN_PROGRESS' ? run : undefined;
};

/** What a guard does, and what of it the server must have. */
function makeGuard({ roll, one }: ReturnType<typeof makeDice>, phone: ReturnType<typeof openPhone>) {
  // The set belongs to the phone and is shared with the checks below: an id added here is excused
  // from arriving until pressAll empties the set.
  const { refused } = phone;
  const reports: Record<string, { site: string; title: string; photos: string[] }> = {};
  const patrols: Record<string, { outcome?: string; scans: string[] }> = {};
  /** By the control centre, before the guard's own end arrived. */
  const endedThere = new Set<string>();
  const calls: string[] = [];
  /** Reports whose sending the phone's end may have cut short before anything of it was stored. */
  const unsure = new Set<string>();
  /** Of reports that were begun on patrol. */
  const sites: Record<string, string> = {};
  let place: string | undefined;

  function walk() {
    const site = one([undefined, ...SITES]);
    const { lat, lng } = site ?? { lat: 4.1, lng: 9.9 };
    // Four times in five there is a position. Without one the place is unknown too, even if a site
    // was drawn, so a report may not be expected at that site.
    position.here = roll(5) ? { latitude: lat, longitude: lng, accuracy: 8, timestamp: 0 } : undefined;
    place = position.here && site?.id;
  }

  async function report() {
    const attachments = [];
    for (let count = roll(3); count > 0; count--) {
      attachments.push(await importAttachment('photo', 'image/jpeg', 'photo.jpg'));
    }
    // The last title was cut in the middle of a character.
    const title = one(['Câbles volés', 'Porte ouverte 🚪', 'Porte ouverte \ud83d']);
    const draft = { ...newIncidentDraft(), category: 'THEFT', title, attachments };
    const { client_uuid: id, run } = draft;
    // The site is noted when the report is begun, because the patrol may be over by the time the
    // report is sent.
    if (run) sites[id] = runNow()!.template.site.id;
    for (const { client_uuid } of [draft, ...attachments]) if (roll(12) === 0) refused.add(client_uuid);
    void saveDraft(draft);
    await after(5000);
    const [photo] = attachments;
    if (photo && roll(3) === 0) void removePhoto(draft, photo);
    await after(5000);
    // The stored draft is sent, since a photo may have been removed from it meanwhile. If the
    // phone keeps none under this id, the guard sends what he wrote.
    await send(getGuardState().drafts.find(({ client_uuid }) => client_uuid === id) ?? draft);
  }

  async function send(draft: IncidentDraft) {
    const { client_uuid: id, attachments } = draft;
    // The patrol during which the report was begun goes first, then the one under way, then the
    // place where he stands, and the first site if nothing else is known.
    const site = sites[id] ?? runNow()?.template.site.id ?? place ?? SITES[0].id;
    // This is noted before the sending, so that a report cut short by a restart is still expected.
    // Half a surrogate pair is expected as the replacement character, and the photos are sorted
    // because their order does not count.
    reports[id] = {
      site,
      title: draft.title.replace(/[\ud800-\udbff](?![\udc00-\udfff])/g, '\ufffd'),
      photos: attachments.map(({ client_uuid }) => client_uuid).sort(),
    };
    // The mark goes away only when the sending has finished. If the application is closed before
    // that, the report stays unsure and the last check leaves it out on both sides.
    if (phone.hasNoRoomFor) unsure.add(id);
    await submitIncident(draft);
    unsure.delete(id);
  }

  async function patrol() {
    const run = runNow();
    if (!run) {
      const starting = startPatrol(one(getGuardState().templates));
      // The run is read before the start is awaited, as it is in the state at once. That gives its
      // id early enough to have it refused.
      const { client_uuid: id } = runNow()!;
      if (roll(5) === 0) refused.add(id);
      await starting;
      patrols[id] = { scans: [] };
      return;
    }
    const outcome = one(['COMPLETED', 'ABANDONED'] as const);
    // The scans noted so far are kept and the outcome is added before the end is sent, so an end
    // that a restart interrupts is still known to the check.
    patrols[run.client_uuid] = { scans: [], ...patrols[run.client_uuid], outcome };
    await finishPatrol(outcome);
    if (roll(2)) dismissFinishedRun();
  }

  async function beEnded() {
    const run = runNow()?.client_uuid;
    if (!run) return;
    const device_ts = new Date().toISOString();
    const end = { task: 'patrols.complete', run, outcome: 'ABANDONED', device_ts };
    const { data } = await api.get('', { params: { plug: 'Patrova', package: 'patrova', centre: 1, ...end } });
    // The server gives back the time of the end that it holds. If that is the time sent here, this
    // request ended the patrol; otherwise another end had come before it.
    if (record(record(data).data).completed_at === device_ts) endedThere.add(run);
  }

  async function scan() {
    // The id is taken before the scan, which needs time during which the patrol may end. The scan
    // is counted once recordVisit has returned, so one that a restart cuts off is not demanded.
    const id = runNow()?.client_uuid;
    const recorded = await recordVisit('QR', 'some code');
    if (id && recorded) (patrols[id] ??= { scans: [] }).scans.push(recorded.visit.device_ts);
  }

  async function callForHelp() {
    const sos = await raiseSos();
    calls.push(sos!.client_uuid);
  }

  // Repeats are weights: of nine equal chances, scans have three and reports two.
  const acts = [report, report, patrol, scan, scan, scan, beEnded, callForHelp, async () => void (await syncAtOnce())];
  return { unsure, reports, patrols, endedThere, calls, send, walk, act: () => one(acts)() };
}

test.each(Array.from({ length: GUARDS }, (_, at) => at))('guard %i', async (seed) => {
  const dice = makeDice(seed);
  const { roll, one } = dice;
  await server.signIn('guard');
  const phone = openPhone(roll);
  const guard = makeGuard(dice, phone);
  await phone.restart();
  await pass(10_000);

  /** The regular delivery may come meanwhile, and the application may be closed. */
  async function during(work: Promise<void>) {
    void after(roll(20_000)).then(syncNow);
    // One time in three the application is closed after a random moment of up to 50 ms, 3 s or 20
    // s, and the work is left as it is, without waiting for it.
    if (roll(3) === 0) {
      await pass(roll(one([50, 3000, 20_000])));
      return phone.restart();
    }
    let isDone = false;
    // The catch belongs to the derived promise and keeps a failure from being reported as
    // unhandled. The failure itself still comes out at the last await, after the clock has been
    // moved far enough for the work to end.
    void work.finally(() => (isDone = true)).catch(() => undefined);
    await until(() => isDone);
    await work;
  }

  /** What he is told has arrived, and what is no longer on the phone, must be on the server. */
  function checkWhatIsShown() {
    const { drafts, sos } = getGuardState();
    const reports = drafts.filter(({ state }) => state === 'SENT');
    const theirPhotos = reports.flatMap(({ attachments }) => attachments);
    // Sent reports, their photos that were not refused, photos marked as sent or whose file is
    // gone, and a sent SOS: the phone no longer looks after any of these, so the server must have
    // them.
    const gone = [
      ...reports,
      ...theirPhotos.filter(({ client_uuid }) => !phone.refused.has(client_uuid)),
      ...drafts.flatMap(({ attachments }) => attachments.filter(({ sent, path }) => sent || !keptFiles.kept.has(path))),
      ...(sos?.state === 'SENT' ? [sos] : []),
    ];
    expect(gone.filter(({ client_uuid }) => !phone.arrived.has(client_uuid))).toEqual([]);
  }

  /** Nothing that the server would take waits for longer than a few minutes, or a moment once he asks for it. */
  async function waitForDelivery() {
    const began = Date.now();
    if (roll(2)) await pass(360_000);
    else await pressAll();
    const { outbox, drafts } = getGuardState();
    const isRefused = (...ids: unknown[]) => ids.some((id) => phone.refused.has(text(id)));
    // What was queued after the wait began has had less time and is not counted. A scan or a photo
    // may also wait because its patrol or its report was refused, hence the two ids from the
    // payload.
    const late = outbox.filter(
      ({ id, payload, createdAt }) => createdAt < began && !isRefused(id, payload.run, payload.incident),
    );
    const unsent = drafts.filter(({ state, client_uuid }) => state === 'QUEUED' && !isRefused(client_uuid));
    expect([late, unsent]).toEqual([[], []]);
  }

  /** The server takes everything by now, and the guard sends again what it had refused. */
  async function pressAll() {
    phone.refused.clear();
    // A delivery under way may still turn items DEAD, so the refused ones are looked up after it
    // has ended.
    await until(() => !getGuardState().syncing);
    const refused = getGuardState().outbox.filter(({ state }) => state === 'DEAD');
    for (const { id } of refused) void retryOutboxItem(id);
    if (refused.length === 0) void syncAtOnce();
    await pass(60_000);
  }

  async function rows(task: string): Promise<Row[]> {
    const asked = api.get('', { params: { plug: 'Patrova', package: 'patrova', task } });
    await pass(2000);
    return list(record((await asked).data).rows).filter(isRecord);
  }

  async function checkTheServer() {
    const incidents = (await rows('incidents.mine')).map(({ client_uuid, site, title, attachments }) => {
      const photos = list(attachments).map((photo) => text(record(photo).client_uuid));
      return [client_uuid, { site: record(site).id, title, photos: photos.sort() }] as const;
    });
    // Unsure reports are left out on both sides, because they may have arrived or not.
    const sure = (all: [string, unknown][]) => Object.fromEntries(all.filter(([id]) => !guard.unsure.has(id)));
    expect(new Set(incidents.map(([id]) => id)).size).toBe(incidents.length);
    expect(sure(incidents.map(([id, one]) => [text(id), one]))).toEqual(sure(Object.entries(guard.reports)));
    expect([...phone.arrived]).toEqual(expect.arrayContaining(guard.calls));

    const patrols = await rows('patrols.mine');
    const isOpen = ({ state }: Row) => state === 'IN_PROGRESS';
    // The server must have open exactly the patrol that is under way on the phone, or none.
    expect(patrols.filter(isOpen).map(({ client_uuid }) => client_uuid)).toEqual(
      runNow() ? [runNow()!.client_uuid] : [],
    );
    for (const [id, { outcome, scans }] of Object.entries(guard.patrols)) {
      const there = record(patrols.find(({ client_uuid }) => client_uuid === id));
      // An end by the control centre outweighs the guard's own: if he chose COMPLETED after it,
      // the server still has ABANDONED.
      const state = guard.endedThere.has(id) ? 'ABANDONED' : outcome;
      expect([id, there.state]).toEqual([id, isOpen(there) ? 'IN_PROGRESS' : state]);
      // Scans are recognised by their device time. More of them may be there than were noted, as
      // one that a restart cut off can still have been sent.
      expect(list(there.visits).map((visit) => record(visit).device_ts)).toEqual(expect.arrayContaining(scans));
    }
  }

  for (let day = 0; day < DAYS; day++) {
    for (let act = 0; act < 12; act++) {
      phone.isTroubled = roll(3) > 0;
      phone.hasNoRoomFor = roll(3) ? '' : 'pv_drafts';
      guard.walk();
      await during(guard.act());
      checkWhatIsShown();
      await pass(roll(one([2000, 60_000, 600_000])));
    }
    phone.isTroubled = false;
    // Whoever finds a report unsent that he has written sends it.
    const begun = () => getGuardState().drafts.find(({ state }) => state === 'DRAFT');
    phone.hasNoRoomFor = '';
    // The drafts are read again after each sending, since a restart during it may leave the same
    // report unsent. The changed title proves that the last version is the one that arrives.
    for (let draft = begun(); draft; draft = begun()) {
      await during(guard.send({ ...draft, title: `${draft.title} (again)` }));
    }
    // This comes before pressAll, which empties the set of refusals: here it must still be known
    // what was refused.
    await waitForDelivery();
    checkWhatIsShown();
    await pressAll();
    expect(getGuardState().outbox.filter(({ state }) => state === 'DEAD')).toEqual([]);
    await checkTheServer();
  }
});
