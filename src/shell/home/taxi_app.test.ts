/*
 * Checks how links to the taxi application are built and what is tried when they do not open,
 * using a fake device that records what it opened.
 */
import { device } from '@/platform/device/index.fake';

import { buildUrl, openTaxiApp, tryOpen } from './taxi_app';

beforeEach(() => device.reset());

// A ride with an id drops the destination. A longitude of 0 is a real coordinate and stays, while
// an empty name is left out.
test.each([
  [undefined, 'torvanetaxi://home'],
  [{ screen: '' }, 'torvanetaxi://home'],
  [{ screen: 'ride' }, 'torvanetaxi://ride'],
  [{ screen: 'ride', rideId: '42', destLat: 1 }, 'torvanetaxi://ride/42'],
  [{ screen: 'search', destLat: 1.5, destLng: 0, destName: '' }, 'torvanetaxi://search?dest_lat=1.5&dest_lng=0'],
  [{ destName: 'Café & gare' }, 'torvanetaxi://home?dest_name=Caf%C3%A9+%26+gare'],
])('the link for %j', (options, link) => {
  expect(buildUrl(options)).toBe(link);
});

// Refusals go through `device.unknown`; `opened` must then hold just the one address that
// succeeded.
test.each([
  [[], 'opened', /^torvanetaxi:/],
  [['torvanetaxi:'], 'store', /^market:/],
  [['torvanetaxi:', 'market:'], 'store', /taxi$/],
  [[''], 'unavailable', undefined],
])('on a phone that does not open %j the taxi application is %s', async (unknown, result, address) => {
  device.unknown = unknown;
  expect(await openTaxiApp()).toBe(result);
  expect(device.opened).toEqual(address ? [expect.stringMatching(address)] : []);
});

test('no address opens nothing', async () => {
  expect(await tryOpen('')).toBe(false);
});
