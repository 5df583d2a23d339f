/** What only Android's leaves and their libraries can get wrong. */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { startPhone } from './phone';

// The first request for a token rejects and later ones give "second", so that token can be among
// the requests only if the application asked again after the failure.
test('the phone registers for pushes although its first token failed', async () => {
  let tries = 0;
  const getDevicePushTokenAsync = async () => (++tries === 1 ? Promise.reject(new Error('No service')) : 'second');
  const phone = await startPhone('fleet', { ExpoPushTokenManager: { getDevicePushTokenAsync } });
  await phone.signIn('demo');
  await phone.pass(5000);
  assert.ok(phone.exchanges.some(({ request }) => request.params.token === 'second'));
});

test('a session lies in the secure store alone, is never cached, and is gone after the sign-out', async () => {
  const phone = await startPhone('fleet');
  await phone.signIn('demo');
  const { texts, secrets } = phone.disk;
  // The first token in any reply is the session's. `Object` lets a reply without a body be asked
  // for one too.
  const token = String(phone.exchanges.map(({ reply }) => Object(reply.body).token).find(Boolean));
  // A store may wrap the token in a longer text, so the values are searched for it instead of
  // being compared with it.
  const holdsToken = (store: Map<string, string>) => [...store.values()].some((value) => value.includes(token));
  // The first half must be true, or a token that was kept nowhere would pass as one that is absent
  // from the plain store.
  assert.deepEqual([holdsToken(secrets), holdsToken(texts)], [true, false]);

  await phone.press('More');
  await phone.press('Logout');
  await phone.pass(1000);
  assert.ok(phone.texts().includes('Sign in'));
  assert.deepEqual([...secrets.keys()], []);
  const asked = phone.exchanges.filter(({ request }) => request.path === '/Helper');
  // The set folds equal headers into one, so a single request without "no-store" fails here, and
  // so does having no such request at all.
  assert.deepEqual(new Set(asked.map(({ headers }) => headers['cache-control'])), new Set(['no-store']));
  assert.deepEqual(phone.takeFaults(), []);
});

test('the map keeps its markers when it returns to the window, and says "ready" again', async () => {
  const phone = await startPhone('fleet');
  await phone.signIn('demo');
  await phone.press('Map');
  const ofType = (type: string) => phone.views.all().filter((view) => view.type === type);
  const map = () => ofType('RNMapsMapView')[0] ?? assert.fail('There is no map.');
  // Tags belong to views, so equal lists mean that the same markers are still there, not new ones
  // in the same places.
  const markers = () => ofType('RNMapsMarker').map(({ tag }) => tag);
  const region = { latitude: 4.05, longitude: 9.7, latitudeDelta: 0.15, longitudeDelta: 0.1 };
  phone.views.send(map(), 'topRegionChangeComplete', { region });
  await phone.pass(1000);

  await phone.press('More');
  await phone.press('Map');
  const before = markers();
  phone.views.send(map(), 'topMapReady');
  await phone.pass(50);
  // Without this, two empty lists would count as kept markers.
  assert.ok(before.length > 3);
  assert.deepEqual(markers(), before);
});
