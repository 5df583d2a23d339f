/** For tests of whole days: a phone that is closed at any moment, on a network that fails in every way. */
import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { currentWire, RequestFailed, setWire, type WireReply, type WireRequest } from '@/core/server/wire';
import { storage } from '@/platform/storage/index.fake';

import { resetGuard, startGuard } from './engine';

/** Lets the fake time pass with all that it brings, many times as fast as Jest's own way. */
export async function pass(milliseconds: number) {
  let isOver = false;
  setTimeout(() => (isOver = true), milliseconds);
  const settle = () => new Promise((done) => setImmediate(done));
  for (await settle(); !isOver; await settle()) jest.advanceTimersToNextTimer();
}

export const after = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

const fail = () => {
  throw new RequestFailed('Connection error');
};
const says = (status: number, body: string) => async () => ({ status, headers: {}, body });

/** What can become of a request. Those that call `send` reach the server. */
const FAULTS: readonly ((send: () => Promise<WireReply>) => Promise<WireReply>)[] = [
  async () => fail(),
  () => after(30_000).then(fail),
  (send) => send().then(fail),
  async (send) => {
    const reply = await send();
    await after(25_000);
    return reply;
  },
  ...['{"error":"Session expired"}', '{}', '[]', '<html>Sign in</html>'].map((body) => says(200, body)),
  ...[408, 429, 500, 503].map((status) => says(status, '{"success":false,"code":"BUSY"}')),
];

const ACCOUNT = 300;
/** Whatever a process has read is kept in memory by its key, so each has a key that no other has had. */
let processes = 0;

/** The phone of whoever is signed in. `roll` gives a number below the one that it gets. */
export function openPhone(roll: (sides: number) => number) {
  const phone = {
    /** Most requests fail. */
    isTroubled: false,
    /** Most writes of what begins with this key are refused. */
    hasNoRoomFor: '',
    /** Ids of what the server refuses, until somebody there puts that right. */
    refused: new Set<string>(),
    /** Ids of the reports, photos, patrols and SOS that it has taken. */
    arrived: new Set<string>(),

    /** Closes the application in the middle of everything, and opens it again with what has been stored by now. */
    async restart() {
      const now = Date.now();
      jest.clearAllTimers();
      jest.setSystemTime(now);
      resetGuard();
      const last = `${ACCOUNT}:${processes}`;
      const key = `${ACCOUNT}:${++processes}`;
      for (const [name, value] of [...storage.entries]) {
        if (name.endsWith(last)) storage.entries.set(name.replace(last, key), value);
      }
      const token = tokenStorage.syncGet(CREDENTIAL_KEYS.TOKEN);
      tokenStorage.updateCache({ token, accountId: ACCOUNT, subId: processes });
      void startGuard(key);
      await pass(2000);
    },
  };

  const { set } = storage;
  // What was written first can be stored long after the rest.
  jest.spyOn(storage, 'set').mockImplementation(async (key, value) => {
    await after(roll(roll(2) ? 10 : 3000));
    if (phone.hasNoRoomFor && key.startsWith(phone.hasNoRoomFor) && roll(4)) throw new Error('There is no room.');
    return set(key, value);
  });

  const wire = currentWire();
  const forMainUser = (sent: string) => sent.replace(/acc_sid=\d+/, 'acc_sid=-1');
  const deliver = async (request: WireRequest): Promise<WireReply> => {
    const url = forMainUser(request.url);
    const body = typeof request.body === 'string' ? forMainUser(request.body) : request.body;
    const [, id = ''] = /client_uuid=([^&]*)/.exec(`${url}&${body}`) ?? [];
    if (phone.refused.has(id)) {
      // Some reports it can't take in, but doesn't refuse either.
      const isInVain = /[0-7]$/.test(id) && String(body).includes('incidents.create');
      return { status: 200, headers: {}, body: isInVain ? '{"success":false}' : '{"success":false,"code":"REFUSED"}' };
    }
    const reply = await wire.send({ ...request, url, body });
    if (String(reply.body).includes('"success":true')) phone.arrived.add(id);
    return reply;
  };
  setWire({
    ...wire,
    async send(request) {
      // The control centre has a network of its own.
      if (request.url.includes('centre=1')) return deliver(request);
      await after(1 + roll(800));
      const send = () => deliver(request);
      return phone.isTroubled && roll(4) > 0 ? FAULTS[roll(FAULTS.length)]!(send) : send();
    },
  });
  return phone;
}
