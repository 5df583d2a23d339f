/*
 * Writes numbered texts to a contact and a group over a slow line that goes dead without notice,
 * breaks, and at times takes the whole chat with it. Each of the twenty runs has its own seed, so
 * a failing one can be repeated exactly. In the end the texts that the other user heard, and those
 * on screen, are compared with a list kept while writing.
 */
import { newest } from '@/core/socket/fake_socket';
import { useDemoServer } from '@/core/testing';

import { useChatNetwork } from '../testing';
import { startChat } from './connection';
import { closeConversation, openConversation } from './conversations';
import { ensureContact } from './directory';
import { gkey } from './records';
import { sendText } from './sending';
import { getChatState } from './store';

const network = useChatNetwork(useDemoServer());
const DISPATCHER = { userid: 100, subuserid: 8 };
const OWNER = { userid: 100, subuserid: 0, username: 'demo', cmpname: 'Demo Fleet' };
const KEYS = ['100:8', gkey(1)];
const ROUNDS = 8;

const settle = (milliseconds = 100) => jest.advanceTimersByTimeAsync(milliseconds);
let end = () => {};
beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  end();
  closeConversation();
  await settle(5000);
  jest.useRealTimers();
});

/** The newest socket as a bad network has it: late both ways, in order, and at some time into nothing. */
function worsen(latency: () => number) {
  // Read when a line is due, not when it is sent, so going dead also swallows what is already on
  // its way.
  const line = { hears: true, speaks: true, isOpen: true };
  const socket = newest();
  const late = (pass: (text: string) => void, passes: () => boolean) => {
    let due = 0;
    return (text: string) => {
      // Never earlier than the line before. Sent at 0 with a delay of 900 and at 100 with 200,
      // both are due at 900, and timers of the same moment run in the order in which they were
      // set.
      due = Math.max(due, Date.now() + latency());
      setTimeout(() => line.isOpen && passes() && pass.call(socket, text), due - Date.now());
    };
  };
  socket.send = late(socket.send, () => line.speaks);
  socket.say = late(socket.say, () => line.hears);
  return line;
}

test.each(Array.from({ length: 20 }, (_, at) => at + 1))(
  'however the connection breaks, each text arrives once and in order (%i)',
  async (seed) => {
    let state = seed * 7919;
    const random = () => (state = (state * 16807) % 2147483647) / 2147483647;
    const anyKey = () => KEYS[Math.floor(random() * 2)]!;
    const other = network.visit('dispatcher');
    await network.join('demo');
    let line = worsen(() => random() * 1000);
    end = startChat(OWNER);
    await settle();

    const written = new Map(KEYS.map((key) => [key, [] as string[]]));
    const use = async (times: number) => {
      for (let time = 0; time < times; time++) {
        const key = anyKey();
        if (random() < 0.7) {
          const text = `text ${written.get(key)!.length}.`;
          written.get(key)!.push(text);
          // After a restart the contact may not have been read from the phone yet.
          ensureContact(DISPATCHER);
          sendText(key, text);
        } else if (random() < 0.7) openConversation(key);
        else closeConversation();
        await settle(random() * 1200);
      }
    };
    for (let round = 0; round < ROUNDS; round++) {
      await use(5);
      // Each direction dies with a chance of one half, and three more steps are taken before the
      // break shows.
      Object.assign(line, { hears: random() < 0.5, speaks: random() < 0.5 });
      await use(3);
      line.isOpen = false;
      network.drop();
      await use(3);
      if (random() < 0.3) {
        end();
        await settle();
        end = startChat(OWNER);
      }
      await network.reconnect();
      line = worsen(() => random() * 1000);
    }
    await settle(10_000);

    for (const key of KEYS) {
      const verb = key === KEYS[0] ? 'CHAT|SEND|' : 'CHAT|GROUP_MSG|1|';
      const heard = other.heard.filter((said) => said.startsWith(verb)).map((said) => /text \d+\./.exec(said)?.[0]);
      expect(heard).toEqual(written.get(key));
      const shown = getChatState()
        .messages[key]!.map(({ message }) => message)
        .filter((one) => /^text/.test(one));
      // The screen may hold only the newest part, but that part must have no gap, no repeat and no
      // wrong order. The next line keeps a nearly empty screen from passing.
      expect(shown).toEqual(written.get(key)!.slice(-shown.length));
      expect(shown.length).toBeGreaterThan(10);
    }
  },
);
