import { makeAdminSockets } from './admin/admin_socket';
import * as answers from './answers';
import { cameraData, isCameraData } from './answers/camera_servers';
import { ledgerOf } from './answers/invoicing/books';
import { refused, type Context, type OpenContext } from './context';
import { faultyReply } from './faults';
import { makeSessions, type Session } from './sessions';
import { makeSockets, visible } from './socket';
import type { Demo, DemoReply, DemoRequest } from './types';
import { WholeReply } from './whole_reply';
import { OWNER } from './world/accounts';
import { fullRecord } from './world/records';
import { makeWorld } from './world/world';

export type { Demo, DemoReply, DemoRequest } from './types';

/** A plug-in may be told for which application it is asked, in `app`. */
const KINDS = ['sys', 'plug', 'app', 'frm', 'tab'];

/** Where the platform itself answers, as opposed to its files. */
export const PLATFORM_PATHS = ['/Helper', '/servlets/image'];
const ADMIN_SOCKET = '/ws/WebClient';
export const SOCKET_PATHS = ['/ws/WebNotifyer', ADMIN_SOCKET];

/** What nobody answers here; the server's terminal names it. */
export const UNKNOWN = refused('_UNKNOWN_');
/** Each part of the platform says it in a field of its own. */
const NO_SESSION = { ...refused('NOT_AUTHENTICATED'), code: 'NOT_AUTHENTICATED', errors: { msg: 'session' } };

/**
 * The platform's servers as one function, with a small fleet that drives by itself. Every moment of the past follows
 * from the seed and the clock, so live positions, history, alarms and figures agree.
 */
export function createDemo(options: { now?: () => number; seed?: number } = {}): Demo {
  const now = options.now ?? Date.now;
  const seed = options.seed ?? 1;
  const world = makeWorld(now(), seed);
  const sessions = makeSessions(seed);
  const sockets = makeSockets(world, sessions, now);
  const adminSockets = makeAdminSockets(world, sessions, now, sockets.tell);
  const faults: Demo['faults'] = { mode: 'ok', calls: {} };

  const helper = ({
    path,
    params,
    files = {},
    cookie,
    method,
    origin = 'http://localhost:4100',
  }: DemoRequest): DemoReply => {
    const names = path === '/Helper' ? selectors(params) : [path.slice(1)];
    const session = sessions.of(params, cookie);
    const headers: Record<string, string> = {};
    const asked = { params, files, method, origin, now: now(), session };
    const context: OpenContext = { ...asked, world, sessions, headers, tell: sockets.tell };
    const open = find(answers.open, names);
    if (open) return { status: 200, body: open(context), headers };
    // Whoever downloads has only the status to tell a refusal from a file.
    const status = path !== '/Helper' || params.target === '1' ? 401 : 200;
    if (!session) return { status, body: NO_SESSION };
    const answer = find(answers.signedIn, names);
    const body = answer ? answer(signedIn(context, session)) : UNKNOWN;
    return body instanceof WholeReply ? body.reply : { status: 200, body, headers };
  };

  return {
    world,
    faults,
    connect: (send, close, address = '') =>
      (address.includes(ADMIN_SOCKET) ? adminSockets : sockets).connect(send, close),
    advance() {
      // What somebody raises there is told on the other one at once.
      adminSockets.advance();
      sockets.advance();
    },
    push: sockets.push,
    prepare() {
      const largest = world.accounts.reduce((a, b) => (b.vehicles > a.vehicles ? b : a));
      const fleets = world.accounts.filter((account) => account.id === OWNER || account === largest).map(world.fleet);
      const waiting = fleets.flatMap((fleet) => fleet.vehicles.map((vehicle) => ({ fleet, vehicle })));
      const step = (from: number) => {
        for (const { fleet, vehicle } of waiting.slice(from, from + 30)) fullRecord(fleet, vehicle, now());
        if (from < waiting.length) setImmediate(step, from + 30);
        else ledgerOf(world);
      };
      step(0);
    },
    answer(request) {
      if (isCameraData(request.path)) return faultyReply(faults, request) ?? cameraData(world, request, now());
      if (!PLATFORM_PATHS.includes(request.path)) return { status: 404, body: 'Not found', type: 'text/plain' };
      const reply = faultyReply(faults, request) ?? helper(request);
      // The addresses hold passwords and tokens.
      return { ...reply, headers: { ...reply.headers, 'Cache-Control': 'no-store' } };
    },
  };
}

function signedIn(context: OpenContext, session: Session): Context {
  const fleet = context.world.fleet(session.account);
  const vehicles = visible(session, fleet);
  return {
    ...context,
    session,
    fleet,
    vehicles,
    account: session.account,
    user: session.user,
    manages: session.user?.level !== 0,
    vehicle(parameter) {
      const vehicle = fleet.byIndex.get(Number(context.params[parameter]));
      return vehicle && vehicles.includes(vehicle) ? vehicle : undefined;
    },
  };
}

/** The names under which an answer is looked for, the most exact one first. */
export function selectors(params: Record<string, string>): string[] {
  if (params.rep) return ['rep'];
  const kind = KINDS.find((one) => params[one]);
  if (!kind) return [];
  const { select, task, package: pack } = params;
  return [...(pack ? [`${pack}.${params[kind]}`] : []), params[kind]]
    .map((name) => `${kind}/${name}`)
    .flatMap((name) => [
      ...(select && task ? [`${name}/${select}/${task}`] : []),
      ...(select ? [`${name}/${select}`] : []),
      ...(task ? [`${name}/${task}`] : []),
      name,
    ]);
}

function find<T>(table: Record<string, T>, names: string[]): T | undefined {
  const name = names.find((one) => Object.hasOwn(table, one));
  return name === undefined ? undefined : table[name];
}
