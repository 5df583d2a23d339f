/**
 * A sign-in to a chat of 5000 contacts, 1000 of them online, until its list is drawn; and one message into a conversation
 * of 1000.
 */
import type { Browser, Page } from 'playwright-core';

import { openApp, signIn, type DemoServer } from '../e2e/harness';
import { inBrowser } from './_in_browser';

/** Milliseconds, of which 40 pass before a burst of lines is drawn; and rows of the conversation. */
const LIMIT = { handshake: 300, message: 100, redrawn: 2 };
const CONTACTS = 5000;
const ONLINE = 1000;
const MESSAGES = 1000;

/** In place of the server's realtime socket: it lets the application in, and says what it is told to. */
const OWN_SOCKET = `window.WebSocket = class {
  static OPEN = 1;
  readyState = 0;
  constructor() {
    window.say = (line) => this.onmessage?.({ data: line });
    setTimeout(() => {
      this.readyState = 1;
      this.onopen?.();
    });
  }
  send(line) {
    if (line.startsWith('ACNT')) setTimeout(() => say('+Ok'));
    if (line === 'PING') setTimeout(() => say('PONG'));
    if (line.startsWith('CHAT')) (window.asked ??= []).push(line);
  }
  close() {
    this.readyState = 3;
  }
};`;

async function openChat(browser: Browser, { url }: DemoServer, route: string) {
  const { page } = await openApp(browser, `${url}/?route=${route}`);
  await page.evaluate(OWN_SOCKET);
  await signIn(page);
  await page.waitForFunction(`window.asked?.includes('CHAT|CONTACTS')`);
  return page;
}

/** Says the lines, and gives the milliseconds until the text stands on the page. */
const drawn = (page: Page, lines: string, text: string) =>
  page.evaluate<number>(`(async () => {
    const lines = ${lines};
    const begun = performance.now();
    for (const line of lines) say(line);
    while (!document.body.innerText.includes('${text}')) await new Promise(requestAnimationFrame);
    return performance.now() - begun;
  })()`);

const HANDSHAKE = `[
  'CHAT|CONTACTSDONE|' + JSON.stringify(Array.from({ length: ${CONTACTS} }, (_, userid) => ({
    userid: userid + 2000, subuserid: 0, username: 'Contact ' + userid, cmpname: 'Company ' + userid, country: 'CM', partner: 0,
  }))),
  ...Array.from({ length: ${ONLINE} }, (_, at) => 'CHAT|ONLINE|s' + at + '|Company|Contact ' + at * 5 + '|CM|' + (2000 + at * 5) + '|0|0|0'),
  'CHAT|ONLINEDONE',
  'CHAT|RECENTDONE|{}|' + JSON.stringify([
    { userid: 2005, subuserid: 0, username: 'Contact 5', unread: 1, lastDate: '2026-01-05 10:00:00', lastMessage: 'The newest one' },
  ]),
]`;

const HISTORY = `['CHAT|HISTORYDONE|100|8||1|' + JSON.stringify(Array.from({ length: ${MESSAGES} }, (_, at) => ({
  id: at + 1, time: '2026-01-05 10:00:00', from: at % 3 ? 'local' : 'remote', userid: 100, subuserid: 8, message: 'Message ' + at,
})))]`;
const MESSAGE = `['CHAT|SEND||||Dispatcher|100|8|One more|remote|2026-01-05 10:01:00|{"id":5000}']`;

/** How many rows that stood there have been changed since it was called. */
const WATCH = `{
  const rows = [...document.querySelectorAll('[aria-label^="Actions:"]')].map((button) => button.parentElement);
  window.redrawn = new Set();
  new MutationObserver((changes) => {
    for (const { target } of changes) for (const row of rows) if (row.contains(target)) redrawn.add(row);
  }).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });
}`;

inBrowser(async (browser, server) => {
  const list = await openChat(browser, server, 'ChatList');
  await list.getByText('No conversation yet').waitFor();
  const handshake = await drawn(list, HANDSHAKE, 'The newest one');
  await list.close();

  const params = encodeURIComponent('{"userid":100,"subuserid":8}');
  const conversation = await openChat(browser, server, `ChatConversation&params=${params}`);
  await drawn(conversation, HISTORY, `Message ${MESSAGES - 1}`);
  await conversation.waitForTimeout(1000);
  await conversation.evaluate(WATCH);
  const message = await drawn(conversation, MESSAGE, 'One more');
  const redrawn = await conversation.evaluate<number>('redrawn.size');

  console.log(`a sign-in with ${CONTACTS} contacts: ${handshake.toFixed(0)} ms (limit ${LIMIT.handshake})`);
  console.log(
    `a message into ${MESSAGES}: ${message.toFixed(0)} ms, ${redrawn} rows changed (limits ${LIMIT.message}, ${LIMIT.redrawn})`,
  );
  const isGood = handshake < LIMIT.handshake && message < LIMIT.message && redrawn <= LIMIT.redrawn;
  process.exitCode = isGood ? 0 : 1;
});
