import { RequestFailed, setWire, type WireRequest } from '../server/wire';
import { testPushNotification } from './push_api';
import { registerPushToken } from './push_registration';
import { getHomeFeed, searchPlaces } from './taxi_api';

let sent: WireRequest[];
let body: unknown;

beforeEach(() => {
  sent = [];
  setWire({
    async send(request) {
      sent.push(request);
      if (body instanceof Error) throw body;
      return { status: 200, headers: {}, body: JSON.stringify(body) };
    },
    clearCookies() {},
  });
});

const fields = () => {
  const { url, body: form } = sent.at(-1)!;
  const { _rnd, ...rest } = Object.fromEntries([
    ...new URL(url).searchParams,
    ...new URLSearchParams(String(form ?? '')),
  ]);
  return rest;
};

test('a home feed is read field by field, or is none', async () => {
  body = {
    success: true,
    greeting: 'Hi',
    active_ride: 'nonsense',
    last_ride_to_rate: { id: 7 },
    suggestions: [{ key: 'a', type: 'ride_shortcut', dest_lat: '4.05', dest_lng: 9.7 }, 5],
    promotions: {},
  };
  expect(await getHomeFeed()).toMatchObject({
    greeting: 'Hi',
    day_label: '',
    active_ride: undefined,
    last_ride_to_rate: { id: '7' },
    suggestions: [{ key: 'a', dest_lat: 4.05, dest_lng: 9.7, promo_code: '' }],
    promotions: [],
  });
  for (const none of [{ success: false, greeting: 'Hi' }, 'oops', new Error('No network')]) {
    body = none;
    expect(await getHomeFeed()).toBeNull();
  }
});

test('a place search says where it looks only as far as it knows', async () => {
  body = { rows: [{ name: 'Market', lat: '4.05', lng: 9.7 }, { name: 'Nowhere' }] };
  expect(await searchPlaces('mar')).toEqual([
    { name: 'Market', address: '', lat: 4.05, lng: 9.7 },
    { name: 'Nowhere', address: '', lat: undefined, lng: undefined },
  ]);
  const fixed = { plug: 'TaxiPlaces', package: 'taxi', task: 'search', q: 'mar' };
  expect(fields()).toEqual({ ...fixed, limit: '10' });
  await searchPlaces('mar', { lat: 4, lng: 9, radius: 0, city: '' }, 8);
  expect(fields()).toEqual({ ...fixed, limit: '8', lat: '4', lng: '9' });
});

test('a device is registered by its token; a test push is never asked for twice by itself', async () => {
  body = { success: true };
  expect(await registerPushToken('abc')).toBe(true);
  expect(fields()).toEqual({
    plug: 'TaxiPush',
    package: 'taxi',
    task: 'register',
    token: 'abc',
    app: 'fleet',
    platform: 'android',
  });
  body = { ok: true, sent: '2' };
  expect(await testPushNotification()).toMatchObject({ ok: true, sent: 2, error: '' });
  sent = [];
  body = new RequestFailed('No network');
  await expect(testPushNotification()).rejects.toThrow();
  expect(sent).toHaveLength(1);
});
