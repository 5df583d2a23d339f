import { isCutOff } from './admin/links';
import { makeChat, type ChatClient as Client } from './chat/chat';
import type { Session, Sessions } from './sessions';
import type { DemoSocket } from './types';
import { alarmName } from './world/alarm_table';
import { dateText } from './world/clock';
import { lastHeard, stateAt } from './world/days';
import { happenings, type Happening } from './world/events';
import type { Vehicle } from './world/fleet_types';
import { addressOf } from './world/places';
import { driverName, liveLine, speedLimit } from './world/records';
import type { Fleet, World } from './world/world';

/** A moving vehicle reports every so often, a standing one more rarely, each at its own moment. */
const REPORT_EVERY = 5000;
const STANDING_EVERY = 60_000;
const FOLLOWED_FOR = 60_000;

export function makeSockets(world: World, sessions: Sessions, now: () => number) {
  const clients = new Set<Client>();
  let last = now();
  let later: { at: number; account: number; line: string; holds: () => boolean }[] = [];

  /** A socket that outlives its sign-out hears nothing more. */
  const signedIn = ({ session }: Client) => (session && sessions.isOpen(session) ? session : undefined);
  const chat = makeChat(world, () => [...clients].filter(signedIn), now);
  const tellNow = (account: number, line: string) => {
    for (const client of clients) if (signedIn(client)?.account.id === account) client.send(line);
  };

  const report = (client: Client, session: Session, from: number, to: number) => {
    const own = world.fleet(session.account);
    reportOf(own, visible(session, own), client, session, from, to);
    for (const [vehicle, fleet] of session.tested)
      if (fleet !== own) reportOf(fleet, [vehicle], client, session, from, to);
  };

  const reportOf = (fleet: Fleet, vehicles: Vehicle[], client: Client, session: Session, from: number, to: number) => {
    for (const vehicle of vehicles) {
      const asked = session.followed.get(vehicle.vindex) ?? 0;
      const followed = to - asked < FOLLOWED_FOR;
      const beat = (every: number) =>
        Math.floor((to + vehicle.vindex * 997) / every) !== Math.floor((from + vehicle.vindex * 997) / every);
      if (vehicle.silentFrom === 0 || !(followed || beat(REPORT_EVERY)) || lastHeard(vehicle, to) !== to) continue;
      if (isCutOff(world, vehicle, to)) continue;
      if (!followed && !beat(STANDING_EVERY) && !stateAt(vehicle, to).moving && !stateAt(vehicle, from).moving)
        continue;
      client.send(liveLine(followed ? 'TRACKING' : 'POSITION', fleet, vehicle, to));
    }
    for (const vehicle of vehicles)
      for (const event of happenings(fleet, vehicle, from + 1, to)) client.send(alarmLine(fleet, event, session));
  };

  return {
    connect(send: (line: string) => void, close: () => void): DemoSocket {
      const client: Client = { send };
      clients.add(client);
      return {
        receive(line) {
          const [verb = '', ...fields] = line.split('|');
          if (verb === 'PING') send('PONG');
          const session = signedIn(client);
          if (verb === 'CHAT' && session) chat.receive(client, session, fields);
          if (verb !== 'ACNT') return;
          const [account, , id = '', token, sub] = fields;
          // The short form answers the server's own question and comes on a socket that is signed in already.
          if (token === undefined && client.session?.id === id) return;
          client.session = sessions.ofSocket(Number(account), id, token ?? '', Number(sub) || 0);
          if (!client.session) return close();
          send('+Ok');
          chat.presence(client, client.session, true);
        },
        left() {
          clients.delete(client);
          if (client.session) chat.presence(client, client.session, false);
        },
      };
    },
    advance() {
      const moment = now();
      const due = later.filter((one) => one.at <= moment);
      later = later.filter((one) => one.at > moment);
      for (const { account, line, holds } of due) if (holds()) tellNow(account, line);
      // After a long pause only the newest positions matter.
      const from = Math.max(last, moment - 10_000);
      for (const client of clients) {
        const session = signedIn(client);
        if (session && moment > from) report(client, session, from, moment);
      }
      last = moment;
    },
    tell(account: number, line: string, wait = 0, holds = () => true) {
      if (wait > 0) later.push({ at: now() + wait, account, line, holds });
      else if (holds()) tellNow(account, line);
    },
    push(line: string) {
      for (const client of clients) if (signedIn(client)) client.send(line);
    },
  };
}

export function visible({ user }: Pick<Session, 'user'>, fleet: ReturnType<World['fleet']>) {
  if (!user?.vgroups) return fleet.vehicles;
  const groups = user.vgroups.split(',').map(Number);
  return fleet.vehicles.filter((vehicle) => groups.includes(vehicle.group));
}

function alarmLine(fleet: ReturnType<World['fleet']>, { vehicle, code, at, zone }: Happening, { language }: Session) {
  const state = stateAt(vehicle, at);
  const place = addressOf(state.spot, state.street, zone);
  const limit = speedLimit(vehicle, state);
  const fields = [code, vehicle.tag, dateText(at), place, state.speed, driverName(fleet, vehicle), zone];
  return [
    'ALARM',
    ...fields,
    state.spot[0].toFixed(6),
    state.spot[1].toFixed(6),
    limit,
    alarmName(code, language),
  ].join('|');
}
