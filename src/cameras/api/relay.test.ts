/*
 * Checks which of the relay's streams a lookup accepts, how long a list is reused, and what
 * addresses come out. Every test that looks up a stream first sets the reply to the stream list.
 * The relay module keeps its list between calls, so it is dropped before each test, and the clock
 * starts at a fixed time.
 */
import { config } from '@/config';
import { useDemoServer } from '@/core/testing';

import { buildRegistryUrls, invalidateRegistry, resolveStreamFromRegistry } from './relay';

const server = useDemoServer();
const registry = ({ path }: { path: string }) => path === '/video/api/streams';
const NOW = Date.UTC(2026, 4, 1);

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  invalidateRegistry();
});
afterEach(() => jest.useRealTimers());

// A stream that names no channel answers for the one asked for, hence the 2 in rows two and three.
// Age is tested at its limit: 30,000 ms still counts, 30,001 does not.
test.each([
  ['a stream of that channel', { streams: [{ deviceId: '86', channel: 2 }] }, 2],
  ['a stream of any channel, by its name', { streams: { one: { name: '86' } } }, 2],
  ['a bare list, whose last frame is just young enough', [{ deviceId: '86', lastFrameTime: NOW - 30_000 }], 2],
  ['a stream that has died', [{ deviceId: '86', lastFrameTime: NOW - 30_001 }], undefined],
  ['a stream that is not fed', [{ deviceId: '86', fed: false }], undefined],
  ['a stream without a whole picture', [{ deviceId: '86', gotKeyFrame: false }], undefined],
  ['another channel and another unit', [null, { deviceId: '86', channel: 1 }, { deviceId: '860' }], undefined],
])('the relay lists %s', async (_, reply, channel) => {
  server.reply(registry, reply);
  expect((await resolveStreamFromRegistry('86', 2))?.channel).toBe(channel);
});

test('lookups share one request for a second and a half, but a failure is not kept', async () => {
  server.reply(registry, 'Bad gateway', 502);
  await resolveStreamFromRegistry('86');
  server.reply(registry, { streams: [] });
  // The failed lookup left nothing to reuse, so these four send the second request and share it.
  await Promise.all([1, 2, 3, 4].map((channel) => resolveStreamFromRegistry('86', channel)));
  jest.advanceTimersByTime(1499);
  await resolveStreamFromRegistry('86');
  expect(server.asked(registry)).toHaveLength(2);
  // At 1,500 ms the list is no longer younger than its limit, and a third request goes out.
  jest.advanceTimersByTime(1);
  await resolveStreamFromRegistry('86');
  expect(server.asked(registry)).toHaveLength(3);
});

test('a request that hangs is given up, and the next one finds the stream', async () => {
  server.reply(registry, [{ deviceId: '86' }]);
  const release = server.hold(registry);
  const hanging = resolveStreamFromRegistry('86');
  // The timeout ends the shared request, which would otherwise be joined by the next lookup as
  // well.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(await hanging).toBeNull();
  release();
  expect(await resolveStreamFromRegistry('86')).toMatchObject({ channel: 1 });
});

// A slash in a host is encoded, so it stays one segment of the path.
test.each([
  ['local', '86', '/video/live/3/86.flv'],
  [`east.${config.relayDomain}`, '86', '/video/east/live/3/86.flv'],
  ['a/b', '8?6#', '/video/a%2Fb/live/3/8%3F6%23.flv'],
])('the host %s plays the unit %s at %s', (host, imei, path) => {
  expect(buildRegistryUrls(host, 3, imei).flv).toBe(config.mainServer + path);
});
