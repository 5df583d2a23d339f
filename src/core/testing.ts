import { createElement, type ReactNode } from 'react';

import { secureStore } from '@/platform/secure_store/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { createDemo } from '../../demo_server/answer';
import { faultFor } from '../../demo_server/faults';
import { readForm, type PartsForm } from '../../demo_server/form';
import type { Demo, DemoReply, DemoRequest } from '../../demo_server/types';
import { tokenStorage } from './server/credentials';
import { RequestFailed, setWire, type Wire, type WireReply, type WireRequest } from './server/wire';
import { authApi, type SignInReply } from './session/auth_api';
import { AuthContext, type Session, type SessionUser } from './session/session_context';

type Match = string | ((request: DemoRequest) => boolean);

/** For tests: a server that answers as the demonstration does, over a network that does what it is told. */
export interface DemoServer {
  demo: Demo;
  /** What arrived, in order. */
  requests: DemoRequest[];
  /** Without a network no request arrives. */
  offline: boolean;
  /** The requests of one operation, named by its selector, and its task where it has several: "Payroll/calculate". */
  asked(match: Match): DemoRequest[];
  /** Answers an operation with this in place of the demonstration's own reply, until the test ends. */
  reply(match: Match, body: unknown, status?: number): void;
  /** Holds the replies of an operation back, until the function that it gives is called. */
  hold(match: Match): () => void;
  /** Signs in as an account of the demonstration; requests carry its credentials from then on. */
  signIn(username?: string, password?: string): Promise<SignInReply>;
}

/** Gives every test of the file a fresh server and an empty device. Works under a fake clock: nothing in it waits. */
export function useDemoServer(): DemoServer {
  const server = {} as DemoServer;
  beforeEach(() => {
    storage.reset();
    secureStore.reset();
    tokenStorage.clearCache();
    startServer(server);
  });
  afterEach(() => setWire(undefined));
  return server;
}

/** Draws children as somebody signed in sees them: `render(screen, { wrapper: signedIn({ accid: 100 }) })`. */
export function signedIn(user: Partial<SessionUser> = {}, session: Partial<Session> = {}) {
  const value: Session = {
    user: { ...demoUser, ...user },
    loading: false,
    error: null,
    initialized: true,
    login: async () => true,
    loginWithOTP: async () => true,
    loginWithTaxiOTP: async () => true,
    switchAccount: async () => true,
    logout: async () => undefined,
    checkAuth: async () => undefined,
    clearError: () => undefined,
    ...session,
  };
  return function SignedIn({ children }: { children: ReactNode }) {
    return createElement(AuthContext, { value }, children);
  };
}

const demoUser: SessionUser = {
  accid: 100,
  subid: -1,
  username: 'demo',
  company: 'Demo Fleet',
  token: 'token',
  partner: 0,
  partnerId: 0,
  originalPartnerId: 0,
  expire: -1,
  session: 'session',
};

function startServer(server: DemoServer) {
  const demo = createDemo();
  const cookies = new Map<string, string>();
  const replies: { match: Match; reply: DemoReply }[] = [];
  const holds: { match: Match; released: Promise<void> }[] = [];

  Object.assign(server, {
    demo,
    requests: [],
    offline: false,
    asked: (match) => server.requests.filter((request) => matches(match, request)),
    reply: (match, body, status = 200) => void replies.unshift({ match, reply: { status, body } }),
    hold(match) {
      let release = () => {};
      const hold = { match, released: new Promise<void>((done) => (release = done)) };
      holds.push(hold);
      return () => {
        holds.splice(holds.indexOf(hold), 1);
        release();
      };
    },
    async signIn(username = 'demo', password = 'demo') {
      const reply = await authApi.login({ username, password, keepme: true });
      if (!reply?.success) throw new Error(`The demonstration refuses ${username}.`);
      return reply;
    },
  } satisfies DemoServer);

  const wire: Wire = {
    async send(sent) {
      const request = readRequest(sent);
      if (sent.body instanceof FormData) {
        const { params, files } = await readForm(sent.body as unknown as PartsForm);
        Object.assign(request, { params: { ...request.params, ...params }, files });
      }
      if (sent.cookies) request.cookie = [...cookies].map((pair) => pair.join('=')).join('; ');
      const fault = faultFor(demo.faults, request);
      if (server.offline || fault === 'dropping') throw new RequestFailed('Connection error');
      server.requests.push(request);
      // The server acts when the request arrives, however late its reply gets through.
      const reply = replies.find(({ match }) => matches(match, request))?.reply ?? demo.answer(request);
      if (fault === 'losing') throw new RequestFailed('Connection error');
      const hold = holds.find(({ match }) => matches(match, request));
      if (hold) await inTime(hold.released, sent.timeout);
      const answered = toWire(
        reply.body instanceof Promise ? { ...reply, body: await reply.body } : reply,
        sent.binary,
      );
      const [name, value] = (answered.headers['set-cookie'] ?? '').split(';')[0]!.split('=');
      if (name && value !== undefined && sent.cookies) cookies.set(name, value);
      return answered;
    },
    clearCookies: () => cookies.clear(),
  };
  setWire(wire);
}

const SELECTORS = ['sys', 'frm', 'plug', 'app', 'rep', 'tab'];

function matches(match: Match, request: DemoRequest) {
  if (typeof match !== 'string') return match(request);
  const [selector, task = request.params.task] = match.split('/');
  return SELECTORS.some((name) => request.params[name] === selector) && request.params.task === task;
}

async function inTime(released: Promise<void>, timeout: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    if (timeout) timer = setTimeout(() => fail(new RequestFailed('Connection error')), timeout);
  });
  await Promise.race([released, late]).finally(() => clearTimeout(timer));
}

function readRequest({ method, url, body }: WireRequest): DemoRequest {
  const [address = '', query = ''] = url.split('?');
  const form = typeof body === 'string' ? body : '';
  return {
    method: method === 'GET' || method === 'DELETE' ? method : 'POST',
    path: address.replace(/^\w+:\/\/[^/]+/, ''),
    params: { ...readFields(query), ...(form.startsWith('{') ? {} : readFields(form)) },
    ...(form && { body: form }),
  };
}

function readFields(fields: string): Record<string, string> {
  const pairs = fields.split('&').filter(Boolean);
  return Object.fromEntries(pairs.map((pair) => pair.split('=').map(decodeURIComponent) as [string, string]));
}

function toWire({ status, body, type = 'text/plain', headers }: DemoReply, binary: boolean): WireReply {
  const shown = typeof body === 'string' || ArrayBuffer.isView(body) ? body : JSON.stringify(body);
  const bytes = Buffer.from(shown as string | Uint8Array);
  const sent = binary ? new Uint8Array(bytes).buffer : bytes.toString();
  const named = Object.entries(headers ?? {}).map(([name, value]) => [name.toLowerCase(), value]);
  return { status, headers: { 'content-type': type, ...Object.fromEntries(named) }, body: sent };
}
