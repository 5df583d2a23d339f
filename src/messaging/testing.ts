import { record, text } from '@/core/server/read';
import { FakeSocket, living, newest, useFakeSockets } from '@/core/socket/fake_socket';
import { wsManager } from '@/core/socket/socket';
import type { DemoServer } from '@/core/testing';

import { keyOf } from './chat/records';

const LOGIN_DELAY = 3000;

/** Another user's client: what it hears, and a way to speak. */
export interface Visitor {
  heard: string[];
  say(line: string): void;
  leave(): void;
}

interface ChatNetwork {
  /** Signs the application in and opens its socket; gives the chat's identity. Needs fake timers. */
  join(user: string): Promise<{ userid: number; subuserid: number; username: string; cmpname: string }>;
  visit(user: string): Visitor;
  /** The connection breaks, and comes back with `reconnect`; the server then does not hear the verb `without`. */
  drop(): void;
  reconnect(options?: { without?: string }): Promise<void>;
  /** Lines that the application has sent over its present socket. */
  sent(): string[];
}

/** The application's realtime socket and others', all at the demonstration's server. */
export function useChatNetwork(server: DemoServer): ChatNetwork {
  beforeEach(useFakeSockets);
  afterEach(() => wsManager.disconnect());

  const link = async (without?: string) => {
    const socket = newest();
    const { send } = socket;
    const line = server.demo.connect(
      (said) => socket.say(said),
      () => socket.drop(),
    );
    socket.send = (said) => {
      send.call(socket, said);
      if (!without || !said.startsWith(`CHAT|${without}|`)) line.receive(said);
    };
    socket.close = () => {
      socket.readyState = 3;
      line.left();
    };
    socket.open();
    await jest.advanceTimersByTimeAsync(LOGIN_DELAY);
  };

  return {
    async join(user) {
      const { accid, subid, username, company, session, token } = await server.signIn(user);
      const userLevel = subid > 0 ? 1 : 0;
      wsManager.connect({
        url: 'ws://demo',
        userId: accid,
        userLevel,
        sessionId: session,
        accToken: token,
        subId: subid,
      });
      await link();
      return { userid: accid, subuserid: Math.max(0, subid), username, cmpname: company };
    },
    visit(user) {
      const params = { sys: 'CheckAuth', auth_u: user, auth_p: 'demo', remoteapp: '1' };
      const { accid, subid, session, token } = record(
        server.demo.answer({ method: 'GET', path: '/Helper', params }).body,
      );
      const heard: string[] = [];
      const line = server.demo.connect(
        (said) => heard.push(said),
        () => heard.push('closed'),
      );
      const [userid, subuserid] = keyOf(Number(accid), Number(subid)).split(':');
      line.receive(['ACNT', userid, 0, text(session), text(token), subuserid].join('|'));
      return { heard, say: line.receive, leave: line.left };
    },
    drop: () => newest().drop(),
    async reconnect({ without } = {}) {
      for (let waited = 0; living().length === 0 && waited < 60; waited++) await jest.advanceTimersByTimeAsync(1000);
      await link(without);
    },
    sent: () => newest().sent,
  };
}

export { FakeSocket };
