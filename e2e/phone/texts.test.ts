/*
 * Puts two phones side by side, the second fed with altered copies of the server's answers, and
 * compares the texts their screens show. Both open each compared route in turn, and only the first
 * differing text per route is kept. Differences are gathered before the assertion, so one run
 * names all the routes concerned.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { sampleOf } from '../samples';
import { startPhone, type Phone } from './phone';

const DIFFERENT = new Set([
  // The text "1" stands for something else there.
  'AirtimeRefills',
  'CyclicSettings',
  // A new driver is offered a badge by chance.
  'DriverEdit',
]);

test('a server that writes numbers as texts, and nothing as null, fills every screen alike', async () => {
  const usual = await startPhone('fleet');
  const other = await startPhone('fleet');
  const { answer } = other.demo;
  other.demo.answer = (request) => {
    const reply = answer(request);
    return isData(reply.body) ? { ...reply, body: JSON.parse(JSON.stringify(reply.body), otherwise) } : reply;
  };
  for (const phone of [usual, other]) await phone.signIn('demo');

  const names = usual.navigation().getRootState()?.routeNames ?? [];
  const differences: object[] = [];
  for (const name of names.filter((one) => one !== 'MainTabs' && !DIFFERENT.has(one))) {
    const [shown, shownThere] = [await open(usual, name), await open(other, name)];
    const place = shown.findIndex((text, at) => text !== shownThere[at]);
    if (place >= 0) differences.push({ name, shown: shown[place], there: shownThere[place] });
  }
  // Without this, an empty list of routes would compare nothing and pass.
  assert.ok(names.length > 100);
  assert.deepEqual(differences, []);
});

const isData = (body: unknown) => typeof body === 'object' && !(body instanceof Uint8Array || body instanceof Promise);

/**
 * A reviver for JSON.parse: 5 becomes "5" and "" becomes null.
 */
const otherwise = (_: string, value: unknown) =>
  typeof value === 'number' ? String(value) : value === '' ? null : value;

async function open(phone: Phone, name: string) {
  phone.navigation().navigate(name, sampleOf(name, phone.now()).params);
  await phone.pass(1500);
  // Shows up a second list that merely goes on longer, as findIndex looks no further than the
  // first.
  const texts = [...phone.texts(), 'the end'];
  phone.navigation().navigate('MainTabs', undefined, { pop: true });
  await phone.pass(50);
  return texts;
}
