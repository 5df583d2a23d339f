/*
 * Lets staff sign in by text lines, answers their commands and keeps telling them what changes. A
 * connection names its account with "uid:", proves it with "jsession:", and from then on each line
 * but PING goes through the command tables. Answers that take time wait in a queue of the client.
 * Whoever owns the sockets has to call advance() regularly: it drops ended sessions, sends what is
 * due and compares each listed tracker's connection number with the one last told. The world's
 * links are shared by all clients, while the list, the queue and the subscriptions belong to one.
 */
import type { Session, Sessions } from '../sessions';
import type { DemoSocket } from '../types';
import { MINUTE, stateAt } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import type { Fleet, World } from '../world/world';
import { DEVICE_COMMANDS } from './device_commands';
import { changeLine, linkLine, listLine } from './device_lines';
import { devicesOf, managedFleet, type Device } from './devices';
import { linkOf } from './links';
import { countLines, loadLines, strangerLine } from './pool';
import { isOperator, SERVER_COMMANDS, serverOf } from './server_commands';
import type { Asked } from './types';

/**
 * Whoever hasn't signed in by then is disconnected by advance().
 */
const LOGIN_IN = MINUTE;
/** A moving tracker reports this often, a standing one more rarely, each at its own moment. */
const REPORTS_EVERY = MINUTE;
const STANDING_EVERY = 5 * MINUTE;
const LOAD_EVERY = 5000;
const COUNT_EVERY = 15_000;
const STRANGER_EVERY = 90_000;
/** Whoever tests a tracker presses its SOS button after a while; that of another vehicle is pressed before. */
const OTHERS_SOS_IN = 15_000;
const SOS_IN = 35_000;
const SOS = 307;

interface Client {
  send: (line: string) => void;
  close: () => void;
  opened: number;
  /**
   * The number given with "uid:", 0 until then. Signing in fails unless the session belongs to
   * this account.
   */
  account: number;
  session?: Session;
  /** Whose trackers it follows, with the number of each one's connection as last told. */
  listed?: { fleet: Fleet; devices: Vehicle[]; told: Map<Vehicle, number> };
  /**
   * Set by the mpool command, and true for the operator alone.
   */
  followsServers: boolean;
  tested: Set<Vehicle>;
  /**
   * Answers and events still to come. They run only from advance(), so they are as punctual as its
   * calls and are lost when the client goes.
   */
  later: { at: number; run: () => void }[];
}

/** The socket on which the platform's staff watches trackers and servers and speaks to them, a line a message. */
export function makeAdminSockets(world: World, sessions: Sessions, now: () => number, tell: Asked['tell']) {
  const clients = new Set<Client>();
  let last = now();

  const after = (client: Client, wait: number, run: () => void) => void client.later.push({ at: now() + wait, run });

  const signIn = (client: Client, [id = '', account = '', sub = '', token = '']: string[]) => {
    // The fields come as session, account, sub-user and token; a missing or unreadable sub-user
    // counts as 0.
    const session = sessions.ofSocket(Number(account), id, token, Number(sub) || 0);
    if (!session || client.account !== session.account.id) {
      client.send('+ERROR Access denied');
      return client.close();
    }
    client.session = session;
    client.send(`+OK Welcome ${session.account.company || session.account.user}`);
  };

  function list(client: Client, session: Session, id: number) {
    const fleet = managedFleet(world, session, id > 0 ? id : session.account.id);
    // Forgotten before the check, so a refused request also ends the following of the earlier
    // list.
    client.listed = undefined;
    if (!fleet) return client.send(`ERROR: account #${id} is not yours`);
    const devices = devicesOf(session, fleet);
    for (const vehicle of devices) client.send(listLine({ fleet, vehicle }, now()));
    // Starts from the connection numbers just listed, so that followDevices() speaks only of later
    // changes.
    const told = new Map(devices.map((vehicle) => [vehicle, linkOf(world, vehicle, now()).socket]));
    client.listed = { fleet, devices, told };
    client.send(`+OK ${devices.length} devices`);
    count(client, session);
  }

  /** The operator is told of each server instead. */
  function count({ listed, send }: Client, session: Session) {
    const linked = listed?.devices.filter((vehicle) => linkOf(world, vehicle, now()).linked).length ?? 0;
    if (!isOperator({ session })) send(`***CNT=${linked}`);
  }

  function press(vehicle: Vehicle | undefined) {
    if (vehicle) (vehicle.raised ??= []).push({ code: SOS, at: now() });
  }

  const test = (client: Client, { fleet, vehicle }: Device) => {
    // A tracker is tested once per client, which keeps repeated CAPJSON requests from queuing more
    // alarms. One without a link isn't marked, so a later request can still start the test.
    if (client.tested.has(vehicle) || !linkOf(world, vehicle, now()).linked) return;
    client.tested.add(vehicle);
    client.session?.tested.set(vehicle, fleet);
    client.session?.followed.set(vehicle.vindex, now());
    // The first other linked vehicle of the fleet, chosen now and not when the button is due.
    // Without one, press() gets undefined and does nothing.
    const other = fleet.vehicles.find((one) => one !== vehicle && linkOf(world, one, now()).linked);
    after(client, OTHERS_SOS_IN, () => press(other));
    after(client, SOS_IN, () => press(vehicle));
  };

  function obey(client: Client, session: Session, line: string) {
    // Splits at the first semicolon or space: "MUCM;CAPJSON;106" gives the word "MUCM" and the
    // rest "CAPJSON;106". The case of the word doesn't matter.
    const [, word = '', rest = ''] = /^\s*(\w*)[;\s]?(.*)$/s.exec(line) ?? [];
    const verb = word.toLowerCase();
    if (verb === 'mlist') return list(client, session, Number(rest) || 0);
    const say: Asked['say'] = (text, later = 0) =>
      later ? after(client, later, () => client.send(text)) : client.send(text);
    const asked: Asked = { world, session, now: now(), say, tell, tests: (device) => test(client, device) };
    // Only switches the running feed; the line still goes on to the command table for its answer.
    if (verb === 'mpool') client.followsServers = isOperator(asked);
    const command = DEVICE_COMMANDS[verb] ?? SERVER_COMMANDS[verb];
    if (command) command(asked, rest);
    else say(`ERROR: unknown command "${line}"`);
  }

  function followDevices(client: Client, from: number, to: number) {
    const { devices = [], fleet, told } = client.listed ?? {};
    if (!fleet || !told) return;
    for (const vehicle of devices) {
      const { linked, socket } = linkOf(world, vehicle, to);
      // True when a multiple of the period lies between the two moments, shifted by the tracker's
      // index. For index 106 the shift is 105,682 ms, so its beat falls 14.318 s into each minute.
      const beat = (every: number) =>
        Math.floor((to + vehicle.vindex * 997) / every) !== Math.floor((from + vehicle.vindex * 997) / every);
      const changed = told.get(vehicle) !== socket;
      // A changed connection is told at once. Otherwise only a linked tracker reports, once a
      // minute, and a standing one just on every fifth of those beats.
      if (!changed && !(linked && beat(REPORTS_EVERY))) continue;
      if (!changed && !beat(STANDING_EVERY) && !stateAt(vehicle, to).moving) continue;
      told.set(vehicle, socket);
      client.send((linked ? linkLine : changeLine)({ fleet, vehicle }, to));
    }
  }

  function followServers(client: Client, session: Session, from: number, to: number) {
    const beat = (every: number) => Math.floor(to / every) !== Math.floor(from / every);
    if (client.followsServers && beat(LOAD_EVERY)) loadLines(to).forEach(client.send);
    if (client.followsServers && beat(COUNT_EVERY)) countLines(world, to).forEach(client.send);
    if (client.listed && beat(COUNT_EVERY)) count(client, session);
    if (!isOperator({ session })) return;
    if (beat(STRANGER_EVERY)) client.send(strangerLine(to));
    if (!serverOf(world).debug) return;
    // Spreads the trackers over eight seconds: index 106 has its turn when the second leaves 6 on
    // division by 8.
    for (const { imei, vindex } of client.listed?.devices ?? [])
      if ((vindex + Math.floor(to / 1000)) % 8 === 0)
        client.send(`[DEBUG] [${imei}] ${60 + (vindex % 90)} bytes accepted`);
  }

  return {
    connect(send: (line: string) => void, close: () => void): DemoSocket {
      const client: Client = {
        send,
        close,
        opened: now(),
        account: 0,
        followsServers: false,
        tested: new Set(),
        later: [],
      };
      clients.add(client);
      send('login:');
      return {
        receive(line) {
          // Answered before anything else, so a PING works without signing in and doesn't check
          // the session.
          if (line === 'PING') return send('PONG');
          const { session } = client;
          if (session) return sessions.isOpen(session) ? obey(client, session, line) : close();
          if (line.startsWith('uid:')) {
            // Text that isn't a number becomes NaN, which equals no account, so signing in then
            // fails.
            client.account = Number(line.slice(4));
            send(`Password for user ${client.account}:`);
          } else if (line.startsWith('jsession:')) signIn(client, line.slice(9).split('|'));
          else send('login:');
        },
        left() {
          clients.delete(client);
          // The session can outlive this socket, so the trackers tested from here are taken out of
          // it.
          for (const vehicle of client.tested) client.session?.tested.delete(vehicle);
        },
      };
    },
    advance() {
      const moment = now();
      // Looks back 10 s at most. After a long pause, only beats of the last 10 s count, and not
      // every tracker reports at once.
      const from = Math.max(last, moment - 10_000);
      last = moment;
      for (const client of [...clients]) {
        const { session } = client;
        if (session ? !sessions.isOpen(session) : moment - client.opened > LOGIN_IN) {
          clients.delete(client);
          client.close();
          continue;
        }
        // Due entries leave the queue before they run, so each runs once and whatever they queue
        // waits for a later round.
        const due = client.later.filter(({ at }) => at <= moment);
        client.later = client.later.filter(({ at }) => at > moment);
        for (const { run } of due) run();
        if (!session) continue;
        followDevices(client, from, moment);
        followServers(client, session, from, moment);
      }
    },
  };
}
