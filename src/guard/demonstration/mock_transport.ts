/*
 * Answers the guard application's requests from memory, so that it can run without a network. Each
 * transport method passes its task name and fields to one function, which waits a little and then
 * calls the matching entry of a table; the entries share the runs, incidents, orders and alarm of
 * that transport. New visits are stored and their whole patrol is judged again with the phone's
 * own rules, after which the run's summary is replaced. A run must be started before its visits or
 * its end are accepted, and an incident created before files are attached.
 */
import type { Fields } from '@/core/server/http';
import { isRecord, list, number, parseJson, text, type Row } from '@/core/server/read';
import { msSince } from '@/core/time/since';

import type { PatrolTemplate, ScanMethod, ServerRun } from '../api/records';
import { PvApiError, type GuardTransport } from '../api/transport';
import { preEvaluate, visitedOk } from '../checkpoints/judgement';
import { CATEGORIES, PERSON, postOrders, SITES, TEMPLATES, TENANT } from './data';

/**
 * Both delays are in milliseconds.
 */
const ANSWERS_AFTER = 250;
const HANDLED_AFTER = 20_000;
const ALARM = 'alarm-demo';

/**
 * There is no server verdict here, so the shared rules fall back on `pre` when they ask which
 * earlier visits count.
 */
interface StoredVisit {
  client_uuid: string;
  checkpoint_id: string | null;
  method: ScanMethod;
  code: string;
  device_ts: string;
  lat?: number;
  lng?: number;
  pre: { conformity: string; anomalies: string[] };
}

/**
 * The entry stays the same object while its `run` is replaced by a new one at each change, so read
 * `run` from the entry again after judging.
 */
interface RunEntry {
  run: ServerRun;
  template: PatrolTemplate;
  visits: StoredVisit[];
}

/**
 * Since it returns `never`, it can stand to the right of `??` and leave the found value typed as
 * present.
 */
const refuse = (code: string, message: string, transient = false): never => {
  throw new PvApiError(code, message, transient);
};
const short = (uuid: string) => uuid.slice(0, 8);
const now = () => new Date().toISOString();

/** A guard server in memory, which judges patrols as the real one does. It begins anew with every call. */
export function createMockTransport(templates: readonly PatrolTemplate[] = TEMPLATES): GuardTransport {
  // Runs and incidents are keyed by the client's full uuid, not by the shortened id in the
  // answers. A map keeps the order of insertion, so reversing its values lists the newest first.
  const runs = new Map<string, RunEntry>();
  const incidents = new Map<string, Row & { attachments: Row[] }>();
  const orders = postOrders(now());
  const alarms = new Set<string>();
  // Stays undefined until the first SOS, which makes `alarm()` undefined and `open_sos` null.
  let raisedAt: number | undefined;
  /** The control centre takes it in hand after a while. */
  const alarm = () =>
    raisedAt && {
      id: ALARM,
      state: msSince(raisedAt) < HANDLED_AFTER ? 'NEW' : 'ACKNOWLEDGED',
      raised_at: new Date(raisedAt).toISOString(),
    };

  const answers: Readonly<Record<string, (fields: Row) => Row>> = {
    'guard.me': () => ({
      data: {
        person: PERSON,
        tenant: TENANT,
        phone_device_id: 'd-phone-1',
        sites: SITES,
        open_sos: alarm() ?? null,
        active_run: [...runs.values()].find(({ run }) => run.state === 'IN_PROGRESS')?.run ?? null,
        pending_instructions: orders.filter(({ acknowledged }) => !acknowledged).length,
        server_time: now(),
      },
    }),
    'guard.instructions': () => ({ rows: orders.map((order) => ({ ...order })) }),
    'guard.instructions.ack'({ id }) {
      const order = orders.find((one) => one.id === id) ?? refuse('NOT_FOUND', 'Consigne introuvable');
      order.acknowledged = true;
      return { data: { ...order } };
    },
    'guard.sos'({ client_uuid }) {
      // This must be read before the uuid is added, or a new call would look like a repeat.
      // Another uuid gives `created: true` but the same alarm id, and `??=` keeps the time of the
      // first call, so the 20 seconds do not start again.
      const created = !alarms.has(text(client_uuid));
      alarms.add(text(client_uuid));
      raisedAt ??= Date.now();
      return { data: { alarm_id: ALARM, created } };
    },
    'guard.positions': ({ items }) => ({ data: { accepted: list(parseJson(items)).length, duplicates: 0 } }),
    'patrols.templates': ({ site_id }) => ({ rows: templates.filter(({ site }) => !site_id || site.id === site_id) }),
    'patrols.mine': () => ({ rows: [...runs.values()].map(({ run }) => run).reverse() }),
    'patrols.start'({ client_uuid, template_id, device_ts }) {
      const uuid = text(client_uuid);
      const known = runs.get(uuid);
      // A start sent twice gives back the run as it stands now, with its visits and state, instead
      // of resetting it.
      if (known) return { data: known.run };
      const template = templates.find(({ id }) => id === template_id) ?? refuse('NOT_FOUND', 'Ronde introuvable');
      const { id, name, version, site, checkpoints } = template;
      const run: ServerRun = {
        id: `run-${short(uuid)}`,
        client_uuid: uuid,
        template: { id, name, version },
        site,
        state: 'IN_PROGRESS',
        started_at: text(device_ts),
        completed_at: null,
        expected: checkpoints.length,
        visited_ok: 0,
        score: null,
        anomalies: [],
        plan: checkpoints,
        visits: [],
      };
      runs.set(uuid, { run, template, visits: [] });
      return { data: run };
    },
    'patrols.visits'({ items }) {
      // A set, so a run that gets several visits in one request is returned once. The runs are
      // read after all items have been taken and show the final state, while each result keeps the
      // verdict from its own turn.
      const touched = new Set<RunEntry>();
      const results = list(parseJson(items))
        .filter(isRecord)
        .map((item) => takeVisit(runs, touched, item));
      return { data: { results, runs: [...touched].map(({ run }) => run) } };
    },
    'patrols.complete'({ run: uuid, outcome, device_ts }) {
      const entry = runs.get(text(uuid)) ?? refuse('RUN_NOT_FOUND', 'Ronde introuvable', true);
      // A second completion changes nothing: the first outcome and end time remain.
      if (entry.run.state === 'IN_PROGRESS') {
        const state = outcome === 'ABANDONED' ? 'ABANDONED' : 'COMPLETED';
        entry.run = withResult({ ...entry.run, state, completed_at: text(device_ts) });
      }
      return { data: entry.run };
    },
    'incidents.categories': () => ({ rows: CATEGORIES }),
    'incidents.mine': () => ({ rows: [...incidents.values()].reverse() }),
    'incidents.create'({ client_uuid, title, category, severity, description, occurred_at, site_id }) {
      const uuid = text(client_uuid);
      const known = incidents.get(uuid);
      // Checked before the title, so a repeat gets the stored incident whatever its other fields
      // say.
      if (known) return { data: known };
      if (!title) refuse('VALIDATION', 'Titre obligatoire');
      const site = SITES.find(({ id }) => id === site_id);
      const incident = {
        id: `inc-${short(uuid)}`,
        client_uuid,
        category,
        severity: severity || 'MEDIUM',
        title,
        description: description || null,
        occurred_at,
        received_at: now(),
        site: site ? { id: site.id, name: site.name } : null,
        state: 'SUBMITTED',
        attachments: [],
        notes: [],
      };
      incidents.set(uuid, incident);
      return { data: incident };
    },
    'incidents.attach'({ incident: uuid, client_uuid, kind, device_ts, mime }) {
      const incident = incidents.get(text(uuid)) ?? refuse('NOT_FOUND', 'Incident introuvable', true);
      // A repeated upload finds its first entry by uuid and returns that, so the list does not
      // grow. Only the description of a file is kept, not its content.
      const known = incident.attachments.find((one) => one.client_uuid === client_uuid);
      const file = {
        id: `att-${short(text(client_uuid))}`,
        client_uuid,
        kind,
        mime,
        size: 0,
        sha256: 'demo',
        device_ts,
      };
      if (!known) incident.attachments.push(file);
      return { data: known ?? file };
    },
  };

  const answer = async (task: string, fields: Row) => {
    await new Promise((done) => setTimeout(done, ANSWERS_AFTER));
    // `Object.hasOwn` keeps inherited names such as `toString` from being taken for tasks.
    // Refusals also come after the delay, as a rejected promise.
    const known = Object.hasOwn(answers, task) ? answers[task] : undefined;
    return { success: true, ...(known ?? (() => refuse('UNKNOWN_TASK', 'Unknown task')))(fields) };
  };
  return {
    get: (task, params: Fields = {}) => answer(task, params),
    post: (task, fields: Fields = {}) => answer(task, fields),
    upload: (task, { params, mime }) => answer(task, { ...params, mime }),
  };
}

function takeVisit(runs: ReadonlyMap<string, RunEntry>, touched: Set<RunEntry>, item: Row) {
  const client_uuid = text(item.client_uuid);
  const entry = runs.get(text(item.run));
  // An unknown run is reported in its own result rather than thrown, so the other visits of the
  // request are still taken.
  if (!entry) return { client_uuid, status: 'RUN_NOT_FOUND', checkpoint: null, conformity: null, anomalies: [] };
  const isKnown = entry.visits.some((visit) => visit.client_uuid === client_uuid);
  if (!isKnown) {
    // The null checkpoint and the OK are placeholders until `judge` fills in both.
    entry.visits.push({
      client_uuid,
      checkpoint_id: null,
      method: text(item.method) as ScanMethod,
      code: text(item.code),
      device_ts: text(item.device_ts),
      lat: number(item.lat, undefined),
      lng: number(item.lng, undefined),
      pre: { conformity: 'OK', anomalies: [] },
    });
    judge(entry);
    touched.add(entry);
  }
  // Looked up only now because `judge` replaces the stored visits with copies; the object pushed
  // above would still hold the placeholders.
  const visit = entry.visits.find((one) => one.client_uuid === client_uuid);
  const checkpoint = entry.run.plan.find(({ id }) => id === visit?.checkpoint_id);
  return {
    client_uuid,
    status: isKnown ? 'DUPLICATE_REQUEST' : 'ACCEPTED',
    checkpoint: checkpoint ? { id: checkpoint.id, name: checkpoint.name } : null,
    ...visit?.pre,
  };
}

/** Judges the whole patrol again: a visit that arrives late can change the verdict on others. */
function judge(entry: RunEntry) {
  // Timestamps are compared as text, which follows time only while they share one ISO format and
  // zone. In an ordered plan, point 2 scanned at 22:02 is OUT_OF_ORDER if it arrives alone; when
  // point 1 from 22:01 arrives later, it is judged first and both can become OK.
  const inTime = [...entry.visits].sort((one, other) => one.device_ts.localeCompare(other.device_ts));
  // Emptied and refilled one by one, so that a visit is judged against earlier ones only and never
  // as a duplicate of itself.
  entry.visits = [];
  for (const visit of inTime) {
    // The accuracy is fixed here: a radius of 40 m accepts positions up to 50 m away.
    const { checkpoint, ...pre } = preEvaluate(entry.template, entry.visits, { ...visit, accuracy_m: 10 });
    entry.visits.push({ ...visit, checkpoint_id: checkpoint?.id ?? null, pre });
  }
  // Goes through `withResult` as well, because a visit may arrive after the patrol has ended and
  // must then update its score.
  entry.run = withResult({
    ...entry.run,
    visited_ok: visitedOk(entry.run.plan, entry.visits),
    visits: entry.visits.map(({ checkpoint_id, device_ts, pre }) => ({ checkpoint_id, device_ts, ...pre })),
  });
}

/** Of a patrol that has ended. */
function withResult(run: ServerRun): ServerRun {
  // With 3 of 4 checkpoints visited the score is 75 and the run is INCOMPLETE. The divisor is at
  // least 1, so an empty plan gives 0 instead of NaN.
  const { state, visited_ok, expected } = run;
  if (state === 'IN_PROGRESS') return run;
  return {
    ...run,
    score: Math.round((visited_ok / Math.max(1, expected)) * 100),
    anomalies: visited_ok < expected ? ['INCOMPLETE'] : [],
  };
}
