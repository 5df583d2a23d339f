/*
 * Plays the server of the guards' patrols behind a single path, where the task parameter says what
 * is wanted. Oversized files are turned away first, then accounts other than the guard's, and the
 * rest goes to a mock transport kept for each account. Errors that the transport raises on purpose
 * become ordinary failure answers.
 */
import { createMockTransport } from '../../src/guard/demonstration/mock_transport';
import { SITES, TEMPLATES } from '../../src/guard/demonstration/data';
import type { Checkpoint, PatrolTemplate } from '../../src/guard/api/records';
import { PvApiError } from '../../src/guard/api/transport';
import type { Answers, Context } from '../context';
import { WholeReply } from '../whole_reply';
import { GUARD } from '../world/accounts';
import { perAccount } from '../world/kept';

/** More than a proxy in front of a real server lets through. */
const LARGEST_FILE = 8 * 1024 * 1024;

/** Whoever tries the codes is nowhere near the places. */
const anywhere = (checkpoint: Checkpoint) => ({ ...checkpoint, lat: null, lng: null });

/**
 * The index ends each checkpoint's id as a single digit, so an eleventh stop would make its id one
 * character too long.
 */
const STOPS = ['Portail du chantier', 'Base vie', 'Dépôt de ciment'];

/** Proved by the phone's position alone. */
const BUILDING_SITE: PatrolTemplate = {
  id: 'aaaaaaaa-0000-4000-8000-000000000003',
  name: 'Tour de chantier — sans étiquettes',
  version: 1,
  site: { id: SITES[0].id, name: SITES[0].name },
  mode: 'FREE',
  min_gap_s: 10,
  window_start: null,
  window_end: null,
  min_duration_s: null,
  max_duration_s: null,
  checkpoints: STOPS.map((name, index) => ({
    id: `c0000000-0000-4000-8000-00000000002${index}`,
    position: index + 1,
    name,
    kind: 'GPS',
    task: null,
    lat: null,
    lng: null,
    radius_m: 40,
    code_hash: '',
  })),
};

const PATROLS = [
  ...TEMPLATES.map((template) => ({ ...template, checkpoints: template.checkpoints.map(anywhere) })),
  BUILDING_SITE,
];

/** The application's own made-up patrols, but with a server that outlives the application. */
const patrolsOf = perAccount(() => createMockTransport(PATROLS));

async function answer({ params, files, method, account, fleet }: Context) {
  const { task = '', ...fields } = params;
  // The trade only selects which refusal is sent; a security company without patrols gets a
  // different code from other accounts.
  if (account.id !== GUARD) return absence(account.trade === 'security');
  const server = patrolsOf(fleet);
  try {
    // A file decides for an upload, whatever the method of the request.
    if (files.file)
      return await server.upload(task, { params: fields, filePath: '', filename: '', mime: files.file.type });
    // The await matters: without it a rejected promise would leave the function before the catch
    // could turn it into an answer.
    return await (method === 'GET' ? server.get(task, fields) : server.post(task, fields));
  } catch (failure) {
    // Other errors are passed on, so that a programming mistake does not look like a refusal.
    if (!(failure instanceof PvApiError)) throw failure;
    return { success: false, code: failure.code, msg: failure.message };
  }
}

const absence = (isGuardCompany: boolean) =>
  isGuardCompany
    ? { success: false, code: 'TENANT_DISABLED', msg: 'Patrova is not activated', cid: 'demo-7f3a' }
    : { success: false, code: 'NOT_A_GUARD', msg: 'This account is no guard' };

export const answers: Answers = {
  'plug/Patrova': (context) =>
    (context.files.file?.content.length ?? 0) > LARGEST_FILE
      ? new WholeReply({ status: 413, type: 'text/html', body: '<html><h1>413 Request Entity Too Large</h1></html>' })
      : answer(context),
};
